using System.Diagnostics;

namespace Quarn.Engine;

/// <summary>The real-time clock of a window. It stops while the game is minimised.</summary>
internal sealed class WindowClock : IHostClock
{
    private const float LongestFrame = 0.1f;

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private double lastFrameAt = double.NaN;

    public double SecondsSinceStart => Time.FixedDeltaTime + watch.Elapsed.TotalSeconds;

#pragma warning disable RS0030 // This is where Time has it from.
    public DateTime UtcNow => DateTime.UtcNow;
#pragma warning restore RS0030

    /// <summary>The delta time of the frame that begins now: the time since the last one, always above 0 and capped.</summary>
    public float NextFrame()
    {
        double now = SecondsSinceStart;
        double seconds = now - lastFrameAt;
        lastFrameAt = now;
        return seconds > 0 ? Math.Min((float)seconds, LongestFrame) : Time.FixedDeltaTime;
    }

    public void Rest(bool rests)
    {
        if (rests)
            watch.Stop();
        else
            watch.Start();
    }
}
