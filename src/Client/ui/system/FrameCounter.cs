namespace SystemUI;

/// <summary>The frame rate (FPS) counter for developers.</summary>
public sealed class FrameCounter : Component
{
    private const float intervalSeconds = 0.5f;
    private const int highestRate = 240;

    // Made in advance, or the counter would be the one thing that allocates in a settled frame.
    private static readonly string[] texts = [.. Enumerable.Range(0, highestRate + 1).Select(rate => $"{rate} fps")];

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
        if (seconds < intervalSeconds)
            return;
        label.Text = texts[Math.Min((int)Math.Round(frames_ / seconds), highestRate)];
        (frames_, sampleStart_) = (0, now);
    }
}
