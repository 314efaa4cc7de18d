using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>Loads the deploy into the content of its context, and clears the links and texts when it is disposed.</summary>
public sealed class ContentLoaderModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>A file of the deploy, held only between the loading steps.</summary>
    public FileHolder? deployFile;

    /// <inheritdoc cref="deployFile"/>
    public FileHolder? localeFile;

    /// <summary>The server has named the version, and nothing has gone wrong with its tables.</summary>
    internal bool hasServerVersion;

    /// <summary>Appends the steps that load the deploy and runs them; the last one raises <see cref="DeployLoaded"/>.</summary>
    public void Load(TaskQueue? queue = null)
    {
        queue = AddDisposable(queue ?? new TaskQueue());
        if (queue.context is null)
            queue.context = context;
        queue.DebugName = "Load deploy";
        queue.Settings.startNextOnComplete = true;

        hasServerVersion = false;
        var forceRemote = TryGetSharedObject<OnlineModel>(out var online) && !online.hasActualDeploy;
        GetSharedObject<CheckVersionController>().CheckNewVersion(queue, forceRemote);

        // Files of this device load inside their call: without the pauses no frame would be drawn before the end.
        queue.Add(new WaitFramesTask(0));
        queue.Add(new LoadDeployTask());
        queue.Add(new LoadLocaleDeployTask());
        queue.Add(new WaitFramesTask(0));
        queue.Add(new DeserializeStreamDeployTask(() => GoBack(queue)));
        queue.Add(new LoadDeployBundlesTask(() => GoBack(queue)));
        queue.Add(new WaitLoadFramesTask(0));
        queue.Add(new LoadLocalPatchTask());
        queue.Add(RaiseDeployDeserialized);
        queue.Add(new BindSettingsAndContentTask());
        queue.Add(UpdateOnlineFlags);
        queue.Add(new ClearDeployTask());
        queue.Add(RaiseDeployLoaded);
        queue.Update();
    }

    /// <summary>Falls back to another deploy on this device when a file of this one is missing or damaged. False when there is no other.</summary>
    internal bool TryGoBackToLocalDeploy()
    {
        hasServerVersion = false;
        var versions = GetSharedObject<VersionModel>();
        if (LocalDeployUtils.Of(context).ReplaceVersion(versions.deployVersion) is not { } local)
            return false;

        Log.Warning("Deploy {0} cannot be had; going on with {1}", versions.deployVersion, local);
        versions.deployVersion = local;
        DeployPatchStorage.Url = null;
        GetSharedObject<OnlineModel>().hasActualDeploy.Set(false);
        return true;
    }

    /// <summary>
    /// Restarts the game with another deploy of this device, if a downloaded one is in play. For when it turns out that nothing can be played
    /// with it.
    /// </summary>
    internal bool TryLeaveDeploy()
    {
        var played = GetSharedObject<VersionModel>().deployVersion;
        if (played == LocalDeployUtils.Of(context).GetStreamedVersion() || LocalDeployUtils.TryGetDebugDeploy(out _) || !TryGoBackToLocalDeploy())
            return false;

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
            TryLeaveDeploy();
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

    /// <summary>Begins again with another deploy. A deploy that is not complete is used only when there is no other.</summary>
    private void GoBack(TaskQueue queue)
    {
        if (!TryGoBackToLocalDeploy())
            return;

        // Each goes to the front, so they run from the last to the first.
        queue.Add(new LoadDeployBundlesTask(() => GoBack(queue)), first: true);
        queue.Add(new DeserializeStreamDeployTask(() => GoBack(queue)), first: true);
        queue.Add(new LoadLocaleDeployTask(), first: true);
        queue.Add(new LoadDeployTask(), first: true);
        queue.Add(new ClearDeployTask(), first: true);
    }

    private void RaiseDeployDeserialized() => context.events.Invoke<DeployDeserialized>();

    private void RaiseDeployLoaded() => context.events.Invoke<DeployLoaded>();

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
