using System.Numerics;

namespace QuarnGameUI;

/// <summary>A countdown display in minutes and seconds, which blinks in each of the last seconds.</summary>
internal sealed class Countdown : IDisposable
{
    private const int BlinksFrom = 10;
    private const float HalfBlinkSeconds = 0.1f;
    private const int SecondsInHour = 3600;

    // Made in advance, so that a running clock allocates nothing.
    private static readonly string[] texts_ = [.. Enumerable.Range(0, SecondsInHour).Select(time => $"{time / 60:00}:{time % 60:00}")];

    private readonly Label label_;
    private readonly Tween blinkTween_;

    public Countdown(Label label)
    {
        label_ = label;
        blinkTween_ = new Sequence()
            .Append(label.Transform.ScaleTo(0, HalfBlinkSeconds).With(Ease.InOutQuad))
            .Append(label.Transform.ScaleTo(1, HalfBlinkSeconds).With(Ease.InOutQuad))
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
        if (seconds <= BlinksFrom)
            blinkTween_.Restart();
    }

    public void Dispose() => blinkTween_.Kill();

    private static string TextOf(int seconds) => texts_[Math.Max(seconds, 0) % SecondsInHour];
}
