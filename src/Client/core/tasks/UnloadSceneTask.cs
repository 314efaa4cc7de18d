namespace ObrelEngine.Infrastructure;

/// <summary>Unloads a scene and ends one frame event after it is gone.</summary>
public sealed class UnloadSceneTask(Scene scene) : FrameTask
{
    public override void Start() => Scenes.Unload(scene).Completed += _ => WatchFrames();

    protected override bool HasEnded() => true;
}
