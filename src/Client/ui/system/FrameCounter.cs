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
    private float seconds_;

    protected override void Update()
    {
        frames_++;
        seconds_ += Time.UnscaledDeltaTime;
        if (seconds_ < intervalSeconds)
            return;
        label.Text = texts[Math.Min((int)MathF.Round(frames_ / seconds_), highestRate)];
        (frames_, seconds_) = (0, 0);
    }
}
