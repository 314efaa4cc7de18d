using ExceptionsModule;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>
/// Keeps the <see cref="OnlineModel"/> up to date while the game runs on the deploy that it has. A newer deploy is only noted: the next
/// start loads it.
/// </summary>
public sealed class OnlineChecker : SharedObjectWithDisposeFlagCheck
{
    public const string DEPLOY_VERSION_KEY = "OnlineChecker_hasActualDeploy";
    public const string CLIENT_VERSION_KEY = "OnlineChecker_lastClientVersion";

    private const float CheckAfterSeconds = 600;
    private const float OftenCheckAfterSeconds = 10;

    private OnlineModel model_ = null!;
    private string clientVersion_ = "";

    /// <summary>The check under way.</summary>
    private TaskQueue? check_;

    public bool IsChecking => check_ is not null;

    /// <summary>Asks the server in the background, if the mode and the network allow it.</summary>
    public void Update(bool assumeBest)
    {
        if (!model_.IsLazy)
            return;
        QuickCheck();
        if (model_.hasInternetConnection)
            CheckRemotely();
    }

    public void QuickCheck() =>
        model_.hasInternetConnection.Set(!DeployLoaderDeveloperSettings.internetNotReachable && Application.IsNetworkReachable);

    /// <summary>Handles an error during a background check: marks the device as offline, and hides the report from the player.</summary>
    public bool HandleError(ExceptionArgs report)
    {
        if (IsChecking)
            model_.hasInternetConnection.Set(false);
        return IsChecking;
    }

    /// <summary>Stores whether the next start may do without the server.</summary>
    public void Save(bool value)
    {
        Preferences.SetInt(DEPLOY_VERSION_KEY, value ? 1 : 0);
        Preferences.SetString(CLIENT_VERSION_KEY, clientVersion_);
    }

    protected override void Initialize()
    {
        model_ = GetSharedObject<OnlineModel>();
        clientVersion_ = Resources.LoadText("version") ?? "1.1.1";

        // A new build brings a new deploy, of which the old note says nothing.
        if (Preferences.GetInt(DEPLOY_VERSION_KEY, 1) != 1 && Preferences.GetString(CLIENT_VERSION_KEY) == clientVersion_)
            model_.hasActualDeploy.Set(false);
        Subscribe(model_.hasActualDeploy.ChangedValuedEvent, Save);
        if (!model_.IsLazy)
            return;

        AddDisposable(context.events.Subscribe<HasFocusChanged>(HandleFocus));
        var exceptions = GetSharedObject<ExceptionsManager>();
        Subscribe(() => exceptions.AddHandler(HandleError, ExcMap.UNABLE_TO_CHECK_VERSION), () => exceptions.RemoveHandler(HandleError));
        var seconds = DeployLoaderDeveloperSettings.OftenCheck ? OftenCheckAfterSeconds : CheckAfterSeconds;
        AddDisposable(GetSharedObject<EngineTimerManager>().SetTimer(seconds, true).Subscribe(HandleFocus));
        Update(true);
        AddDisposable(context.events.Subscribe<EngineUpdateEvent>(QuickCheck));
    }

    private void HandleFocus() => Update(false);

    private void CheckRemotely()
    {
        if (!model_.assetsLoaded || IsChecking || LoadVersionTask.GetAddresses().Length == 0)
            return;

        // Filled before it runs: a check that ends at once disposes its queue.
        var queue = check_ = new TaskQueue("Check version") { context = context };
        queue.Settings.startOnAdd = false;
        GetSharedObject<CheckVersionController>().CheckNewVersion(queue, forceRemote: true, giveUp: EndCheck);
        queue.Add(CheckVersion);
        queue.Update();
    }

    private void EndCheck()
    {
        check_?.Dispose();
        check_ = null;
    }

    private void CheckVersion()
    {
        EndCheck();
        model_.hasInternetConnection.Set(true);
        var local = LocalDeployUtils.Of(context).GetLocalVersion();
        var remote = LoadVersionTask.ChooseVersion(context);
        var isUpToDate = VersionUtil.IsCurrentNew(local, remote);
        if (!isUpToDate)
        {
            Log.Info("Deploy is out of date, local:{0}, remote:{1}, context:{2}", local, remote, context);
            model_.assetsLoaded = false;
        }

        model_.hasActualDeploy.Set(isUpToDate);
    }
}
