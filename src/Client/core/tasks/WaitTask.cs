namespace ObrelEngine.Infrastructure;

/// <summary>Waits for the given seconds of game time, which stops while the game is paused.</summary>
public sealed class WaitTask(float seconds) : FrameTask
{
    private double endMoment_;

    public override void Start()
    {
        endMoment_ = Time.Elapsed + seconds;
        WatchFrames();
    }

    protected override bool HasEnded() => Time.Elapsed > endMoment_;
}
