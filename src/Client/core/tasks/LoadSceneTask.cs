using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Loads a scene beside those that are there, and ends when all its objects are awake and none has started.
/// A scene that cannot be loaded raises <see cref="Failed"/> instead, and a queue stops there.
/// </summary>
public sealed class LoadSceneTask(string sceneName) : AsynchronousTask, IDisposable, ILoadTask
{
    // Around the world's origin: levels without ground there have no navigation.
    private const float searchedForGround = 1000;

    /// <summary>Give the scene's materials the shaders of the running build.</summary>
    public bool reassignShaders = true;

    /// <summary>Let the scene's own light and sky apply.</summary>
    public bool reassignLight = true;

    public event Action<ITask>? Failed;

    public override void Start()
    {
        LogReporterModel.Set("scene", sceneName);
        Scenes.Loaded += HandleLoaded;
        var mode = ZeltroveUtilsDeveloperSettings.singleSceneMode ? SceneLoadMode.Single : SceneLoadMode.Additive;
        Scenes.Load(sceneName, mode).Completed += HandleEnded;
    }

    public void Dispose() => Scenes.Loaded -= HandleLoaded;

    public override string ToString() => $"Load scene {sceneName}";

    private void HandleLoaded(Scene scene, SceneLoadMode mode)
    {
        if (scene.Name != sceneName)
            return;
        Scenes.Loaded -= HandleLoaded;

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

        context.GetSharedObject<SceneModel>().navMeshAvailable = NavMesh.Sample(Vector3.Zero, searchedForGround, -1, out _);
        Complete();
    }

    private void HandleEnded(EngineOperation load)
    {
        if (load.Error is null)
            return;
        Dispose();
        Exc.Report(ExcMap.RUNTIME_ERROR, $"Unable to load scene {sceneName}", data: load.Error);
        Failed.SafeInvoke(this);
    }
}
