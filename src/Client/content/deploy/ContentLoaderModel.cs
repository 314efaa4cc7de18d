using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;
using SystemUI;

namespace ObrelEngine;

/// <summary>Loads the deploy into the content of its context, and clears the links and texts when it is disposed.</summary>
public sealed class ContentLoaderModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>How long the player waits for a server while this device has another deploy.</summary>
    private const float LongestWaitSeconds = 60;

    /// <summary>A file of the deploy, held only between the loading steps.</summary>
    public FileHolder? deployFile;

    /// <inheritdoc cref="deployFile"/>
    public FileHolder? localeFile;

    /// <summary>The server has named the version, and nothing has gone wrong with its files.</summary>
    internal bool hasServerVersion;

    /// <summary>The versions that could not be had or played. None is tried twice, so the start cannot go round in a circle.</summary>
    private readonly HashSet<string?> givenUp_ = [];

    private TaskQueue queue_ = null!;
    private bool isRestarting_;

    /// <summary>Appends the steps that load the deploy and runs them; the last one raises <see cref="DeployLoaded"/>.</summary>
    public void Load(TaskQueue? queue = null)
    {
        queue_ = AddDisposable(queue ?? new TaskQueue());
        if (queue_.context is null)
            queue_.context = context;
        queue_.DebugName = "Load deploy";
        queue_.Settings.startNextOnComplete = true;

        hasServerVersion = false;
        var forceRemote = TryGetSharedObject<OnlineModel>(out var online) && !online.hasActualDeploy;
        GetSharedObject<CheckVersionController>().CheckNewVersion(queue_, forceRemote);
        AddDeploySteps();
        queue_.Update();
        AddDisposable(GetSharedObject<EngineTimerManager>().SetTimer(LongestWaitSeconds, enable: true).SetRepeatable(true).Subscribe(StopWaiting));
    }

    /// <summary>
    /// Begins again with another deploy of this device, because this one cannot be had, or not in time. False when there is no other: then this
    /// one is played as it is.
    /// </summary>
    internal bool TryLoadOtherDeploy()
    {
        hasServerVersion = false;
        if (GiveUpDeploy() is not { } other)
            return false;

        GetSharedObject<VersionModel>().deployVersion = other;
        DeployPatchStorage.Url = null;
        GetSharedObject<OnlineModel>().hasActualDeploy.Set(false);
        queue_.Clear();
        queue_.Add(new ClearDeployTask());
        AddDeploySteps();
        return true;
    }

    /// <summary>
    /// Restarts the game with another deploy of this device, if a downloaded one is in play. For when it turns out that nothing can be played
    /// with it.
    /// </summary>
    internal bool TryRestartWithOtherDeploy()
    {
        // The old game runs on for some frames, and may fail once more.
        if (isRestarting_)
            return true;

        // The restart would play tables again that cannot be deleted.
        var played = GetSharedObject<VersionModel>().deployVersion;
        var deploys = LocalDeployUtils.Of(context);
        if (played == deploys.GetStreamedVersion() || LocalDeployUtils.TryGetDebugDeploy(out _)
            || GiveUpDeploy() is null || !deploys.TryDeleteTables(played))
            return false;
        isRestarting_ = true;

        // Else the restart would ask the server, and load the same deploy again.
        GetSharedObject<OnlineModel>().hasActualDeploy.Set(true);
        Scenes.Load("Awake", SceneLoadMode.Single);
        return true;
    }

    /// <summary>Runs a step of the start. If it throws, the tables may be the cause.</summary>
    internal void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, "The game cannot start", this, exc: failure);
            TryRestartWithOtherDeploy();
        }
    }

    protected override void Initialize()
    {
        // Those of an earlier context, which would hide that a list is read too early.
        ContentMap.findEntryMap = null;
        ContentMap.findEntriesListMap = null;
    }

    protected override void DisposeIfInitialized()
    {
        context.content?.findEntryMap.Clear();
        context.content?.findEntriesListMap.Clear();
        ContentSettingsModule.SettingsItem.keysMap = null;
        ContentMap.localeMap = null;
        Localisation.DropGetter();
    }

    private void AddDeploySteps()
    {
        // Files of this device load inside their call: without the pauses no frame would be drawn before the end.
        queue_.Add(new WaitFramesTask(0));
        queue_.Add(new LoadDeployTask());
        queue_.Add(new LoadLocaleDeployTask());
        queue_.Add(new WaitFramesTask(0));
        queue_.Add(new DeserializeStreamDeployTask());
        queue_.Add(new LoadDeployBundlesTask());
        queue_.Add(new WaitLoadFramesTask(0));
        queue_.Add(new LoadLocalPatchTask());
        queue_.Add(RaiseDeployDeserialized);
        queue_.Add(new BindSettingsAndContentTask());
        queue_.Add(UpdateOnlineFlags);
        queue_.Add(new ClearDeployTask());
        queue_.Add(RaiseDeployLoaded);
    }

    /// <summary>Gives up the current deploy. Returns the version of the best other one on this device, or null if there is none.</summary>
    private string? GiveUpDeploy()
    {
        var current = GetSharedObject<VersionModel>().deployVersion;
        givenUp_.Add(current);
        var other = LocalDeployUtils.Of(context).GetLocalVersion(except: givenUp_);
        if (other is not null)
            Log.Warning("Deploy {0} cannot be had or played; going on with {1}", current, other);
        return other;
    }

    private void StopWaiting() => (queue_.ActiveTask as LoadContentTask)?.StopWaiting();

    private void RaiseDeployDeserialized() => context.events.Invoke<DeployDeserialized>();

    private void RaiseDeployLoaded()
    {
        // What still arrives is for the cache.
        if (TryGetSharedObject<GameLoadObserver>(out var progress))
            progress.ForgetRunning();
        context.events.Invoke<DeployLoaded>();
    }

    private void UpdateOnlineFlags()
    {
        if (!TryGetSharedObject<OnlineModel>(out var online))
            return;
        online.assetsLoaded = true;
        if (hasServerVersion)
            online.hasActualDeploy.Set(true);
        else if (TryGetSharedObject<OnlineChecker>(out var checker))
            checker.Update(false);
    }
}
