using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using QuarnGameContent;

/// <summary>Loads the scenes of levels from their bundles, each replacing the previous ones. The boot scene stays.</summary>
public sealed class ScenesManager : SharedObject
{
    /// <summary>Raised as the last step of a load, for the handlers that were subscribed when it began. Sorted by <see cref="SceneLoadedOrder"/>.</summary>
    public readonly PriorityEvent OnSceneLoaded = new();

    public bool autoUnload = true;

    private readonly List<Scene> loadedScenes_ = [];
    private FilesManager filesManager_ = null!;
    private LoadSceneTask? latestLoad_;

    /// <param name="callback">Runs before <see cref="OnSceneLoaded"/>.</param>
    /// <param name="failed">Runs instead of both after a reported failure, possibly synchronously. The queue then never completes.</param>
    public void LoadScene(QuarnLevelsEntry? level, TaskQueue queue, Action? callback, Action? failed = null)
    {
        var file = level is not null && level.TryGetFullBundlePath(out var path)
            ? filesManager_.AddLoadTask(new LoadFileArgs(path, FileType.UncompressedBundle) { queue = queue })
            : null;
        if (file is null)
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "Level has no bundle", this, level);
            failed.SafeInvoke();
            return;
        }

        if (autoUnload)
            Unload(true);

        var load = latestLoad_ = new LoadSceneTask(file);
        load.Completed += UnloadIfReplaced;
        load.Failed += _ => failed.SafeInvoke();
        var subscribers = OnSceneLoaded.GetSubscriptions() ?? [];
        queue.Add(load);
        queue.Add(new ActionTask(callback));
        queue.Add(() => Tell(subscribers));
    }

    /// <param name="all">False keeps the newest scene.</param>
    public void Unload(bool all)
    {
        for (var i = loadedScenes_.Count - (all ? 1 : 2); i >= 0; i--)
        {
            var unload = new UnloadSceneTask(loadedScenes_[i]);
            unload.Init(context);
            unload.Start();
            loadedScenes_.RemoveAt(i);
        }
    }

    protected override void OnInit()
    {
        filesManager_ = GetSharedObject<FilesManager>();
        Scenes.Loaded += Track;
    }

    protected override void OnDispose()
    {
        Scenes.Loaded -= Track;
        foreach (var scene in loadedScenes_)
            if (scene.IsLoaded)
                Scenes.Unload(scene);
        loadedScenes_.Clear();
    }

    private static void Tell(BaseEventSubscription[] subscribers)
    {
        foreach (var subscriber in subscribers)
            ((EventSubscription)subscriber).action.SafeInvoke();
    }

    /// <summary>Unloads a scene that was still loading when the next load began. Scenes finish loading in order, so the next one is not loaded yet.</summary>
    private void UnloadIfReplaced(ITask load)
    {
        if (autoUnload && load != latestLoad_)
            Unload(true);
    }

    private void Track(Scene scene, SceneLoadMode mode) => loadedScenes_.Add(scene);
}
