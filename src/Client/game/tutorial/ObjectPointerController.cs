using System.Diagnostics.CodeAnalysis;
using ObrelEngine;
using ObrelEngine.Infrastructure;

/// <summary>An arrow that bobs over its target and follows it along the ground.</summary>
public sealed class ObjectPointerController : IDisposable
{
    private const float Lowest = 2;
    private const float Highest = 3;
    private const float HalfBobSeconds = 0.5f;

    /// <summary>A target below this height is falling through the pit. Resting bodies sink into the floor by less.</summary>
    private const float BelowFloor = -0.02f;

    public readonly ObjectPointerHierrachy Hierrachy;

    private readonly Transform target_;
    private readonly Action<ObjectPointerController> lostTargetAction_;
    private readonly IDisposable frames_;

    public ObjectPointerController(
        Context context, ObjectPointerHierrachy hierarchy, Transform target, Action<ObjectPointerController> lostTargetAction)
    {
        Hierrachy = hierarchy;
        target_ = target;
        lostTargetAction_ = lostTargetAction;
        frames_ = context.events.Subscribe<EngineUpdateEvent>(UpdatePosition);
        PlayAnimation();
        UpdatePosition();
    }

    public static bool CanPointAt([NotNullWhen(true)] Transform? target) => target.Exists() && target.SceneObject.ActiveInHierarchy;

    public void PlayAnimation()
    {
        var arrow = Hierrachy.Arrow;
        Tween.KillTarget(arrow);

        // Each loop begins where the first one began, so that has to be where a loop ends.
        arrow.LocalPosition = arrow.LocalPosition with { Y = Highest };
        new Sequence(arrow)
            .Append(arrow.LocalMoveTo(Axis.Y, Lowest, HalfBobSeconds).With(Ease.InOutSine))
            .Append(arrow.LocalMoveTo(Axis.Y, Highest, HalfBobSeconds).With(Ease.InOutSine))
            .Loops(-1);
    }

    public void UpdatePosition()
    {
        if (CanPointAt(target_) && Hierrachy.Exists())
        {
            Hierrachy.Transform.Position = target_.Position with { Y = Hierrachy.Transform.Position.Y };

            // A swallowed thing stays active until it has paid, and its arrow would hang over the empty pit until then.
            Hierrachy.Arrow.SceneObject.SetActive(target_.Position.Y > BelowFloor);
            return;
        }

        Tween.KillTarget(Hierrachy.Arrow);
        lostTargetAction_.SafeInvoke(this);
    }

    public void Dispose()
    {
        frames_.Dispose();
        Tween.KillTarget(Hierrachy.Arrow);
    }
}
