/*
 * Moves an object between two fixed anchored positions, forwards to show it and backwards to hide
 * it. Both directions go through Move, which replaces the running sequence with a new one. The end
 * points are settled at construction, so the constructor with a relative start has to run while
 * the object is in its final place.
 */
using System.Numerics;

namespace UIModule;

/// <summary>Slides an object into place from an offset, on unscaled time so that it works during a pause.</summary>
public sealed class PositionTween : TweenPreset
{
    private readonly Vector2 from_;
    private readonly Vector2 to_;
    private readonly float duration_;
    private readonly RectTransform rectTransform_;
    private Sequence? tween_;

    /// <param name="relativeFrom">The start position, relative to the object's current one.</param>
    public PositionTween(SceneObject sceneObject, Vector2 relativeFrom, float duration)
        : this(sceneObject, Place(sceneObject) + relativeFrom, Place(sceneObject), duration)
    {
    }

    public PositionTween(SceneObject sceneObject, Vector2 from, Vector2 to, float duration)
    {
        from_ = from;
        to_ = to;
        duration_ = duration;
        // The cast throws for an object whose transform is no RectTransform.
        rectTransform_ = (RectTransform)sceneObject.Transform;
    }

    public override void PlayForward(Action? callback) => Move(from_, to_, callback);

    public override void PlayBackwards(Action? callback) => Move(to_, from_, callback);

    protected override void OnDispose() => tween_?.Kill();

    private static Vector2 Place(SceneObject sceneObject) => ((RectTransform)sceneObject.Transform).AnchoredPosition;

    private void Move(Vector2 from, Vector2 to, Action? callback)
    {
        // Ends the earlier sequence first, or two of them would set the same position.
        tween_?.Kill();
        if (!rectTransform_.Exists())
            return;
        // Each play starts at its full distance, so a reversal halfway jumps to the end point
        // first.
        rectTransform_.AnchoredPosition = from;
        tween_ = new Sequence();
        tween_.Unscaled();
        tween_.Append(rectTransform_.MoveAnchoredTo(to, duration_));
        // Appended after the move, so the callback runs when the object has arrived. It is not run
        // when the object was already gone above.
        if (callback is not null)
            tween_.AppendCallback(callback);
    }
}
