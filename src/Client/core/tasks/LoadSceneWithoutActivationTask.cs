namespace ObrelEngine.Infrastructure;

/// <summary>Loads a scene without activating it; the owner activates it through <see cref="asyncOperation"/>.</summary>
public sealed class LoadSceneWithoutActivationTask(string sceneName) : FrameTask
{
    private const float ReadyProgress = 0.9f;

    public SceneOperation asyncOperation = null!;

    public event Action<ITask>? Failed;

    public override void Start()
    {
        asyncOperation = Scenes.Load(sceneName, SceneLoadMode.Additive);
        asyncOperation.AllowActivation = false;
        asyncOperation.Completed += HandleEnded;
        WatchFrames();
    }

    /// <summary>Cancels an unfinished load, which would hold back all later ones. A scene that is ready for activation stays so.</summary>
    public override void Dispose()
    {
        base.Dispose();
        if (!IsCompleted)
            asyncOperation?.Cancel();
    }

    protected override bool HasEnded() => asyncOperation.Progress >= ReadyProgress;

    private void HandleEnded(EngineOperation load)
    {
        if (load.Error is null)
            return;
        Dispose();
        Exc.Report(ExcMap.RUNTIME_ERROR, $"Unable to load scene {sceneName}", data: load.Error);
        Failed.SafeInvoke(this);
    }
}
