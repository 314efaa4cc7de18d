namespace ObrelEngine;

/// <summary>Whether the device is online, and whether its deploy is the one that the server wants.</summary>
public sealed class OnlineModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>True when the device is online and its deploy is current.</summary>
    public ReactiveEquatable<bool> valid;
    public ReactiveEquatable<bool> hasInternetConnection;
    public ReactiveEquatable<bool> hasActualDeploy;

    /// <summary>True once the assets have loaded. Background checks wait for it, and stop for good once they have found a newer deploy.</summary>
    public bool assetsLoaded;
    public Mode mode;

    public enum Mode
    {
        /// <summary>Ask the server at each start.</summary>
        Online = 0,

        /// <summary>Play the deploy of this device, and look for no other.</summary>
        Offline = 1,

        /// <summary>Play the deploy of this device, and look for any newer one meanwhile.</summary>
        LazyOnlineAnyNew = 2,

        /// <summary>The same, but only a version that the server requires counts.</summary>
        LazyOnlineCritOnly = 3,
    }

    public bool IsLazy => mode is Mode.LazyOnlineAnyNew or Mode.LazyOnlineCritOnly;

    public Mode GetDefaultMode()
    {
        if (DeployLoaderDeveloperSettings.lazyOnline)
            return Mode.LazyOnlineAnyNew;
        if (DeployLoaderDeveloperSettings.lazyOnlineCritOnly)
            return Mode.LazyOnlineCritOnly;
        if (DeployLoaderDeveloperSettings.offlineDeploy)
            return Mode.Offline;
        if (context.editor || CompileConstants.EDITOR)
            return Mode.Online;
        return CompileConstants.RELEASE ? Mode.LazyOnlineCritOnly : Mode.LazyOnlineAnyNew;
    }

    public void UpdateValid() => valid.Set(hasActualDeploy && hasInternetConnection);

    protected override void Initialize()
    {
        mode = GetDefaultMode();
        Subscribe(hasInternetConnection.ChangedEvent, UpdateValid);
        Subscribe(hasActualDeploy.ChangedEvent, UpdateValid);

        hasActualDeploy.log = true;
        hasActualDeploy.debugName = nameof(hasActualDeploy);
        hasInternetConnection.Set(true);
        hasInternetConnection.log = true;
        hasInternetConnection.debugName = nameof(hasInternetConnection);
        hasActualDeploy.Set(true);
    }
}
