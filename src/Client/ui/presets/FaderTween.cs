/*
 * Animates the alpha of an object's CanvasGroup, from 0 to 1 forward and from 1 to 0 backwards,
 * one fade at a time. Both directions go through Fade, which kills the running tween and keeps the
 * new one in tween_, where Stop and OnDispose find it.
 */
namespace UIModule;

/// <summary>Fades an object and its children, on unscaled time so that it works during a pause.</summary>
public sealed class FaderTween : TweenPreset
{
    private readonly CanvasGroup canvasGroup_;
    private readonly float durationForward_;
    private readonly float durationBackwards_;
    private Tween? tween_;

    public FaderTween(SceneObject sceneObject, float duration) : this(sceneObject, duration, duration)
    {
    }

    public FaderTween(SceneObject sceneObject, float durationForward, float durationBackwards)
    {
        canvasGroup_ = sceneObject.AddMissingComponent<CanvasGroup>();
        durationForward_ = durationForward;
        durationBackwards_ = durationBackwards;
    }

    public override void PlayForward(Action? callback) => Fade(0, 1, durationForward_, callback);

    public override void PlayBackwards(Action? callback) => Fade(1, 0, durationBackwards_, callback);

    public override void Stop()
    {
        // Completes the fade instead of killing it, so that the object does not stay half
        // transparent.
        if (canvasGroup_.Exists() && tween_ is { IsPlaying: true })
            tween_.Complete();
    }

    protected override void OnDispose() => tween_?.Kill();

    private void Fade(float from, float to, float duration, Action? callback)
    {
        tween_?.Kill();
        // With the canvas group gone nothing is animated, and the callback is not called.
        if (!canvasGroup_.Exists())
            return;
        // Each fade starts from its fixed end: PlayBackwards during a fade-in that has reached 0.4
        // jumps to 1 first.
        canvasGroup_.Alpha = from;
        var fade = canvasGroup_.FadeTo(to, duration).Unscaled();
        tween_ = fade;
        fade.OnKill(() =>
        {
            // The callback may have started the next one by then.
            if (ReferenceEquals(tween_, fade))
                tween_ = null;
        });
        if (callback is not null)
            fade.OnComplete(callback);
    }
}
