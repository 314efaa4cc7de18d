namespace ObrelEngine.Infrastructure;

/// <summary>Waits for the given number of frame events and completes on the next one: 0 completes on the first.</summary>
public class WaitFramesTask(int frames) : FrameTask
{
    private int frames_ = frames;

    public override void Start() => WatchFrames();

    protected override bool HasEnded() => frames_-- <= 0;
}

/// <summary>A <see cref="WaitFramesTask"/> that the loading screen counts.</summary>
public sealed class WaitLoadFramesTask(int frames) : WaitFramesTask(frames), ILoadTask;
