namespace Quarn.Engine;

/// <summary>Tells a machine that cannot keep the frame rate from one that only stutters briefly, as every one does while it loads.</summary>
internal sealed class SlowFrames
{
    // A frame that waits for the screen comes a little late now and then.
    private const double Leeway = 1.2;
    private const double MostForOneFrame = 0.05;
    private const double PatienceSeconds = 2;

    private double seconds;

    /// <summary>Records a frame. Returns whether slow ones have outweighed the others for too long.</summary>
    /// <param name="targetRate">Frames per second. With 0 no frame is slow.</param>
    public bool ArePersistent(double frameSeconds, int targetRate)
    {
        if (targetRate <= 0)
            return false;
        double allowed = Leeway / targetRate;
        seconds = Math.Max(0, seconds + (frameSeconds > allowed ? Math.Min(frameSeconds, MostForOneFrame) : -allowed));
        return seconds > PatienceSeconds;
    }
}
