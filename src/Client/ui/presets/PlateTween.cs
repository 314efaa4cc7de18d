/*
 * Moves a template's plates in and out of the screen by setting their positions and scales from
 * one elapsed time. PlayForward, PlayBackwards and Rest all begin with Prepare, which ends the
 * running tween and measures each way out afresh. Play then feeds the growing time to Come or Go,
 * which place the plates through Slide. The resting places are recorded once, at construction, so
 * the tween has to be made while the plates lie at rest.
 */
using System.Numerics;

namespace UIModule;

/// <summary>
/// Plays a <see cref="PlateMotion"/>: plates enter one after the other and leave together, on unscaled time. A template that is leaving ignores
/// clicks.
/// </summary>
public sealed class PlateTween : TweenPreset
{
    private readonly PlateMotion motion_;
    private readonly CanvasGroup group_;
    private readonly bool blocksPointer_;
    /// <summary>
    /// Resting positions. Slide adds to these and not to the current position, so interrupted
    /// animations leave no drift.
    /// </summary>
    private readonly Vector2[] places_;
    private readonly float[] ways_;
    private Tween? tween_;

    private PlateTween(PlateMotion motion)
    {
        motion_ = motion;
        group_ = motion.SceneObject.AddMissingComponent<CanvasGroup>();
        // Kept so that showing a template restores its own setting instead of forcing it to true.
        blocksPointer_ = group_.BlocksPointer;
        places_ = Array.ConvertAll(motion.sliding, plate => plate.AnchoredPosition);
        ways_ = new float[places_.Length];
    }

    /// <summary>Creates the tween, or returns null for a template without a <see cref="PlateMotion"/>.</summary>
    public static PlateTween? Of(Component root) => root.SceneObject.GetComponent<PlateMotion>() is { } motion ? new(motion) : null;

    public override void PlayForward(Action? callback)
    {
        if (!Prepare(isComing: true))
            return;
        // The last of n plates starts n - 1 steps after the first. With 3 sliding and 2 growing
        // plates, a delay of 0.1, steps of 0.05 and 0.3 per plate, the whole takes 0.1 + 4 * 0.05
        // + 0.3 = 0.6 seconds.
        var steps = motion_.sliding.Length + motion_.growing.Length - 1;
        Play(Come, motion_.delaySeconds + steps * motion_.stepSeconds + motion_.plateSeconds, callback);
    }

    public override void PlayBackwards(Action? callback)
    {
        if (Prepare(isComing: false))
            Play(Go, motion_.plateSeconds, callback);
    }

    /// <summary>Snaps all plates to their final positions.</summary>
    public void Rest()
    {
        if (Prepare(isComing: true))
            Come(float.PositiveInfinity);
    }

    public override void Stop() => tween_?.Complete();

    protected override void OnDispose() => tween_?.Kill();

    /// <summary>How far up, or down, a plate has to move until it has left the screen.</summary>
    private static float WayOut(RectTransform plate)
    {
        var area = plate.PixelRect;
        // A plate in the upper half leaves upwards, by a positive way; any other leaves downwards,
        // by a negative one. On a screen 1080 high, a plate from 900 to 1000 needs 1080 - 900 =
        // 180 pixels.
        var pixels = area.Center.Y > Screen.Height / 2f ? Screen.Height - area.Y : -area.Top;
        // Anchored positions are in the parent's units: at a parent scale of 2, 180 pixels become
        // 90.
        return pixels / plate.Parent!.WorldScale.Y;
    }

    /// <summary>
    /// Returns false when the motion no longer exists; the callers then play nothing and do not run
    /// their callback.
    /// </summary>
    private bool Prepare(bool isComing)
    {
        tween_?.Kill();
        if (!motion_.Exists())
            return false;
        group_.BlocksPointer = isComing && blocksPointer_;
        for (var i = 0; i < ways_.Length; i++)
        {
            // The plate must be back in its resting place before WayOut reads its rectangle, or an
            // interrupted slide would falsify the way.
            Slide(i, 0);
            ways_[i] = WayOut(motion_.sliding[i]);
        }

        return true;
    }

    private void Play(Action<float> show, float seconds, Action? callback)
    {
        // Sets the first pose at once, without waiting for the tween's first update.
        show(0);
        // Runs linearly from 0 to seconds in as many seconds, so the value is the elapsed time.
        // The easing happens for each plate in PlateMotion.Eased.
        tween_ = Tween.To(motion_, () => 0f, show, seconds, seconds).With(Ease.Linear).Unscaled();
        if (callback is not null)
            tween_.OnComplete(callback);
    }

    private void Come(float seconds)
    {
        for (var i = 0; i < ways_.Length; i++)
            Slide(i, 1 - Arrived(i, seconds));
        // Growing plates are numbered after the sliding ones, so they take the later turns.
        for (var i = 0; i < motion_.growing.Length; i++)
            motion_.growing[i].LocalScale = new Vector3(Arrived(ways_.Length + i, seconds));
    }

    private void Go(float seconds)
    {
        // The plates share one progress here, without delay or steps. Growing plates keep their
        // scale.
        for (var i = 0; i < ways_.Length; i++)
            Slide(i, PlateMotion.Eased(seconds / motion_.plateSeconds));
    }

    /// <summary>
    /// The eased progress of one plate. The argument of Eased is negative before the plate's turn,
    /// and infinite when Rest asks for the end.
    /// </summary>
    private float Arrived(int plate, float seconds) =>
        PlateMotion.Eased((seconds - motion_.delaySeconds - plate * motion_.stepSeconds) / motion_.plateSeconds);

    private void Slide(int plate, float away) => motion_.sliding[plate].AnchoredPosition = places_[plate] + new Vector2(0, ways_[plate] * away);
}
