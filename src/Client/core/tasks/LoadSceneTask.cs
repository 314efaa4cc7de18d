using System.Numerics;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Loads a scene additively, and completes when all its objects are awake and none has started. A scene that cannot be loaded raises
/// <see cref="Failed"/> instead, and a queue stops there.
/// </summary>
public sealed class LoadSceneTask : AsynchronousTask, IDisposable, ILoadTask
{
    // Around the world's origin: levels without ground there have no navigation.
    private const float GroundSearchRadius = 1000;

    /// <summary>Give the scene's materials the shaders of the running build.</summary>
    public bool reassignShaders = true;

    /// <summary>Let the scene's own light and sky apply.</summary>
    public bool reassignLight = true;

    private readonly FileHolder? fileHolder_;
    private string sceneName_;

    /// <summary>Null once the scene has loaded, and after a cancel.</summary>
    private SceneOperation? loading_;

    public LoadSceneTask(string sceneName) => sceneName_ = sceneName;

    /// <summary>Loads the scene of a bundle, which must be loaded by the time the task starts.</summary>
    public LoadSceneTask(FileHolder fileHolder)
    {
        fileHolder_ = fileHolder;
        sceneName_ = "";
    }

    public event Action<ITask>? Failed;

    public override void Start()
    {
        if (fileHolder_ is not null)
            sceneName_ = fileHolder_.SceneName ?? "";
        LogReporterModel.Set("scene", sceneName_);
        Scenes.Loaded += HandleLoaded;
        var mode = ZeltroveUtilsDeveloperSettings.singleSceneMode ? SceneLoadMode.Single : SceneLoadMode.Additive;
        loading_ = Scenes.Load(sceneName_, mode);
        loading_.Completed += HandleEnded;
    }

    /// <summary>Cancels an unfinished load, or nobody would unload its scene.</summary>
    public void Dispose()
    {
        Scenes.Loaded -= HandleLoaded;
        loading_?.Cancel();
        loading_ = null;
    }

    public override string ToString() => $"Load scene {sceneName_}";

    private void HandleLoaded(Scene scene, SceneLoadMode mode)
    {
        // Until its own load has made progress, a scene of this name comes from an earlier load.
        if (scene.Name != sceneName_ || loading_ is not { Progress: > 0 })
            return;
        Scenes.Loaded -= HandleLoaded;
        loading_ = null;

        if (reassignShaders)
        {
            var roots = new List<SceneObject>();
            scene.GetRoots(roots);
            foreach (var root in roots)
                SceneObjectUtils.ReassignShaders(root);
        }

        if (reassignLight)
        {
            Scenes.Active = scene;
            if (reassignShaders)
                SceneObjectUtils.ReassignShader(RenderSettings.Sky);
        }

        context.GetSharedObject<SceneModel>().navMeshAvailable = NavMesh.Sample(Vector3.Zero, GroundSearchRadius, -1, out _);
        Complete();
    }

    private void HandleEnded(EngineOperation load)
    {
        if (load.Error is null)
            return;
        Dispose();
        Exc.Report(ExcMap.RUNTIME_ERROR, $"Unable to load scene {sceneName_}", data: load.Error);
        Failed.SafeInvoke(this);
    }
}
