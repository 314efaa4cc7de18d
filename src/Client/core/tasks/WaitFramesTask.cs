namespace ObrelEngine.Infrastructure;

/// <summary>Lets so many frame events pass and ends with the next one: 0 ends with the first.</summary>
public class WaitFramesTask(int frames) : FrameTask
{
    private int frames_ = frames;

    public override void Start() => WatchFrames();

    protected override bool HasEnded() => frames_-- <= 0;
}

/// <summary>The same as a step of loading.</summary>
public sealed class WaitLoadFramesTask(int frames) : WaitFramesTask(frames), ILoadTask;
