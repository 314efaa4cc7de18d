using ObrelEngine;
using ObrelEngine.Utils;
using Statistics;

namespace FacebookModule;

/// <summary>Starts the social SDK, which exists on phones only.</summary>
public sealed class FacebookController : SharedObjectWithDisposeFlagCheck
{
    private bool appActivated_;

    /// <summary>The SDK; null on platforms where it will never be started.</summary>
    internal static ISocialSdk? Sdk => CompileConstants.STANDALONE || CompileConstants.EDITOR ? null : OutsideSdks.Social;

    protected override void Initialize()
    {
        // Guarded: an SDK that fails must not keep the game from starting.
        if (Sdk is { } sdk)
            ActionExtensions.SafeInvoke(Start, sdk);
    }

    private void Start(ISocialSdk sdk)
    {
        if (sdk.IsInitialized)
            HandleInitialized(sdk);
        else
            sdk.Initialize(() => HandleInitialized(sdk), hideGame: static _ => { });
    }

    private void HandleInitialized(ISocialSdk sdk)
    {
        if (Disposed)
            return;
        if (!sdk.IsInitialized || appActivated_)
        {
            Log.Info("Failed to Initialize the Facebook SDK");
            return;
        }

        appActivated_ = true;
        sdk.ActivateApp();

        // The adapter lives in "Permanent", below this context.
        if (context.TryFindServiceInChildrenDebug(out FBStatistics? statistics))
            statistics.SendWaitingEvents();
    }
}

[Sort(3)]
public sealed class FacebookLoader : IPluginLoader
{
    public void Execute(Context context) => context.shared.Add<FacebookController>();

    public void OnDeployLoaded(Context context) => context.shared.Add<FBStatistics>();
}
