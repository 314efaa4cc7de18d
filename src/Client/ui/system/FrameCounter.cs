namespace SystemUI;

/// <summary>The frame rate (FPS) counter for developers.</summary>
public sealed class FrameCounter : Component
{
    private const float IntervalSeconds = 0.5f;
    private const int HighestRate = 240;

    // Made in advance, or the counter would be the one thing that allocates in a settled frame.
    private static readonly string[] texts_ = [.. Enumerable.Range(0, HighestRate + 1).Select(rate => $"{rate} fps")];

    [Stored] internal Label label = null!;

    private int frames_;
    private double sampleStart_;

    protected override void OnEnable() => (frames_, sampleStart_) = (0, Time.RealSinceStart);

    protected override void Update()
    {
        // Real time: a frame's delta time is capped, which would hide the lowest rates.
        var now = Time.RealSinceStart;
        var seconds = now - sampleStart_;
        frames_++;
        if (seconds < IntervalSeconds)
            return;
        label.Text = texts_[Math.Min((int)Math.Round(frames_ / seconds), HighestRate)];
        (frames_, sampleStart_) = (0, now);
    }
}
