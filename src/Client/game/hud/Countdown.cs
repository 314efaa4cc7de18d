using System.Numerics;

namespace QuarnGameUI;

/// <summary>A countdown display in minutes and seconds, which blinks in each of the last seconds.</summary>
internal sealed class Countdown : IDisposable
{
    private const int blinksFrom = 10;
    private const float halfBlinkSeconds = 0.1f;
    private const int secondsInHour = 3600;

    // Made in advance, so that a running clock allocates nothing.
    private static readonly string[] texts = [.. Enumerable.Range(0, secondsInHour).Select(time => $"{time / 60:00}:{time % 60:00}")];

    private readonly Label label_;
    private readonly Tween blinkTween_;

    public Countdown(Label label)
    {
        label_ = label;
        blinkTween_ = new Sequence()
            .Append(label.Transform.ScaleTo(0, halfBlinkSeconds).With(Ease.InOutQuad))
            .Append(label.Transform.ScaleTo(1, halfBlinkSeconds).With(Ease.InOutQuad))
            .Unscaled()
            .Keep();
        blinkTween_.Pause();
    }

    /// <summary>Shows the time without a blink.</summary>
    public void Set(int seconds)
    {
        blinkTween_.Pause();
        label_.Transform.LocalScale = Vector3.One;
        label_.Text = TextOf(seconds);
    }

    /// <summary>Updates the display if the time has changed.</summary>
    public void Follow(int seconds)
    {
        if (label_.Text == TextOf(seconds))
            return;
        Set(seconds);
        if (seconds <= blinksFrom)
            blinkTween_.Restart();
    }

    public void Dispose() => blinkTween_.Kill();

    private static string TextOf(int seconds) => texts[Math.Max(seconds, 0) % secondsInHour];
}
