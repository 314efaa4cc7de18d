/*
 * Builds the tween sequences that move, scale and fade messages; the presenter decides what is
 * shown and when. Each warning runs its own sequence, kept in its view, so several can overlap.
 * The other two kinds start with BeginText, which stops the sequence in textTween_ and restores
 * the shared panel and label, and finish with EndText, which hides the panel. The label's text and
 * color must be set before either starts, because BeginText measures the one and copies the alpha
 * of the other.
 */
using System.Numerics;

namespace SystemUI;

/// <summary>Animates the three kinds of messages. Infos and events share one label, so each ends the one before.</summary>
public sealed class BroadcastMessageAnimator(UIBroadcastHierarchy hierarchy) : IDisposable
{
    private const float BACKGROUND_GAP = 100;
    private const float INFO_MIN_SCALE = 0.5f;
    private const float INFO_TEXT_DURATION = 2.5f;
    private const float EVENT_MIN_SCALE = 0.75f;
    private const float EVENT_MAX_SCALE = 2;
    private const float EVENT_TEXT_DURATION = 1.5f;

    private const float InfoRiseOfScreen = 0.045f;
    private const float EventDelay = 0.15f * EVENT_TEXT_DURATION;
    private const float WarningRestScale = 0.9f;
    private const float WarningJumpSeconds = 0.4f;

    // Not in pixels: the window may change its size.
    private readonly Vector2 originalTextPos_ = hierarchy.EventRect.AnchoredPosition;
    private Sequence? textTween_;

    public void AnimateMessageView(BroadcastMessageView view, float duration, Action<BroadcastMessageView> onComplete)
    {
        var node = view.sceneObject.Transform;
        node.SetAsLastSibling();
        node.LocalScale = new Vector3(WarningRestScale);
        var half = duration / 2;
        var swelling = MathF.Min(half, 0.2f);

        var sequence = view.movingSequence = new Sequence();
        sequence.Unscaled();
        // With a duration of 3 the view rises 100 in 0.4 seconds and 400 in the other 2.6, swells
        // until 0.2, shrinks until 0.6 and fades from 1.5 to 3. With 0.1 the second move gets 0
        // seconds, and the sequence still lasts 0.4.
        sequence.Append(node.LocalMoveBy(new Vector3(0, 100, 0), WarningJumpSeconds).With(Ease.OutSine))
            .Append(node.LocalMoveBy(new Vector3(0, 400, 0), MathF.Max(duration - WarningJumpSeconds, 0)).With(Ease.Linear))
            .Insert(0, node.ScaleTo(1, swelling).With(Ease.OutQuad))
            .Insert(swelling, node.ScaleTo(WarningRestScale, MathF.Min(half, 0.4f)).With(Ease.InOutQuad));
        Fade(sequence, view.messageText, 0, half, half, Ease.Linear);
        sequence.AppendCallback(() => onComplete(view));
    }

    /// <summary>
    /// Null arguments select the defaults: the panel's resting place, a rise of 4.5 percent of the
    /// screen height (45 at a height of 1000) and 2.5 seconds.
    /// </summary>
    public void AnimateInfoMessage(Vector2? position, Vector2? move, float? duration)
    {
        var panel = hierarchy.EventRect;
        var seconds = duration ?? INFO_TEXT_DURATION;
        var sequence = BeginText();
        sequence.Unscaled();
        hierarchy.EventGroup.Alpha = 0;
        panel.LocalScale = new Vector3(INFO_MIN_SCALE);
        if (position is { } start)
            panel.Position = new Vector3(start, 0);
        var end = panel.Position + new Vector3(move ?? Vector2.UnitY * InfoRiseOfScreen * Screen.Height, 0);

        // At 2.5 seconds, the group fades in until 0.05 and out from 1.625 to the end.
        sequence.Append(panel.MoveTo(end, seconds).With(hierarchy.EventFloatCurve))
            .Insert(0, panel.ScaleTo(1, 0.15f))
            .Insert(0, hierarchy.EventGroup.FadeTo(1, 0.05f))
            .Insert(0.65f * seconds, hierarchy.EventGroup.FadeTo(0, 0.35f * seconds))
            .AppendCallback(EndText);
    }

    public void AnimateEventMessage()
    {
        const float total = EventDelay + EVENT_TEXT_DURATION;
        var text = hierarchy.EventText;
        var sequence = BeginText();
        SetAlpha(text, 0);
        text.Transform.LocalScale = new Vector3(EVENT_MIN_SCALE);

        sequence.AppendInterval(EventDelay)
            .Append(text.Transform.ScaleTo(EVENT_MAX_SCALE, EVENT_TEXT_DURATION).With(hierarchy.EventTextCurve));
        // Fades in from 0.225 to 0.525 and out over the last 15 percent, from about 1.47 to 1.725.
        Fade(sequence, text, 1, EventDelay, 0.3f);
        Fade(sequence, text, 0, 0.85f * total, 0.15f * total);
        sequence.AppendCallback(EndText);
    }

    /// <summary>
    /// A preferred width of 340 gives 240, and one of 100 or less gives 0, never a negative width.
    /// </summary>
    public void FitBackground() =>
        hierarchy.Background.SizeDelta = hierarchy.Background.SizeDelta with
        {
            X = MathF.Max(hierarchy.EventText.PreferredWidth - BACKGROUND_GAP, 0),
        };

    public void Dispose() => textTween_?.Kill();

    private static void Fade(Sequence sequence, Label text, float alpha, float at, float seconds, Ease ease = Ease.Default)
    {
        sequence.Insert(at, text.FadeTo(alpha, seconds).With(ease));
        if (text.SceneObject.GetComponent<Outline>() is { } outline)
            sequence.Insert(at, outline.FadeTo(alpha, seconds).With(ease));
    }

    private static void SetAlpha(Label text, float alpha)
    {
        text.Color = text.Color with { A = alpha };
        if (text.SceneObject.GetComponent<Outline>() is { } outline)
            outline.Color = outline.Color with { A = alpha };
    }

    /// <summary>Resets what the previous info or event message has changed, and starts a new sequence.</summary>
    private Sequence BeginText()
    {
        // Otherwise the old sequence would go on and its EndText would hide the new message.
        textTween_?.Kill();
        var (panel, text) = (hierarchy.EventRect, hierarchy.EventText);
        panel.SceneObject.SetActive(true);
        text.SceneObject.SetActive(true);
        panel.AnchoredPosition = originalTextPos_;
        panel.LocalScale = text.Transform.LocalScale = Vector3.One;
        hierarchy.EventGroup.Alpha = 1;
        // Brings the outline to the label's alpha, since an event message leaves it faded to 0.
        SetAlpha(text, text.Color.A);
        FitBackground();
        return textTween_ = new Sequence();
    }

    private void EndText() => hierarchy.EventRect.SceneObject.SetActive(false);
}
