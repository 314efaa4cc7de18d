using System.Numerics;

namespace AnimationsModule;

/// <summary>Turns the model's walk speed and direction into the blend parameters, and starts the run state.</summary>
public sealed class AnimatorDirection(AnimatorModel model)
{
    private const float LeastMovement = 0.01f;
    private const float LeastRun = 0.1f;

    /// <summary>True while the character moves, however slowly.</summary>
    public bool HasDirection;
    public IAnimator? animator;

    /// <summary>How fast the smoothed walk speed is changing.</summary>
    public float applyVelocity;

    private Vector3? appliedDirection_;
    private float? appliedWalkSpeed_;

    /// <summary>True when the run state was started and no clip has been played since.</summary>
    private bool isRun_;
    private bool blendWalk_;

    public bool Accelerating => model.WalkSpeed > appliedWalkSpeed_;

    /// <summary>True when the game is paused, so the smoothing has not begun to follow a new walk speed.</summary>
    public bool IsWaitingForTime => Time.DeltaTime == 0 && model.smoothSpeed is not null && appliedWalkSpeed_ is { } applied && applied != WantedSpeed;

    private float WantedSpeed => Math.Clamp(model.WalkSpeed, 0, 1);

    /// <summary>Updates the blend parameters and, if allowed, cross-fades to the run state.</summary>
    /// <returns>True when it has started the run state.</returns>
    public bool TryCrossFade(bool allowCrossFade)
    {
        if (animator is null)
            return false;
        var speed = WantedSpeed;
        if (model.smoothSpeed is { } seconds && appliedWalkSpeed_ is { } applied)
            speed = Smoothing.Damp(applied, speed, ref applyVelocity, seconds, float.PositiveInfinity, Time.DeltaTime);
        HasDirection = speed > LeastMovement;
        if (animator.SupportWalk)
            speed = WriteParameters(animator, speed);
        if (blendWalk_ != model.CanWalk || (allowCrossFade && speed < LeastRun))
            isRun_ = false;

        var starts = allowCrossFade && speed > LeastRun && !isRun_;
        if (starts)
            StartRun(animator);
        TryApplySpeed();
        return starts;
    }

    public void TryApplySpeed()
    {
        if (!isRun_ || animator is null || model.RunSpeed is not { } speed || speed == animator.speed)
            return;
        AnimationLog.Write("animator speed run {0}", speed);
        animator.speed = Math.Clamp(speed, 0, AnimatorPlaySpeed.Fastest);
    }

    /// <summary>Makes the next movement restart the run state.</summary>
    public void Clear() => isRun_ = false;

    public void Reset()
    {
        HasDirection = false;
        appliedDirection_ = null;
        appliedWalkSpeed_ = null;
        isRun_ = false;
    }

    /// <returns>The speed, raised by a new direction.</returns>
    private float WriteParameters(IAnimator target, float speed)
    {
        if (speed != appliedWalkSpeed_)
        {
            appliedWalkSpeed_ = speed;
            target.SetFloat(AnimatorStateTag.walkSpeedId, speed);
            if (model.Direction is null)
                target.SetFloat(AnimatorStateTag.forwardSpeedId, speed);
        }

        if (AnimatorModel.IsSameDirection(model.Direction, appliedDirection_))
            return speed;
        appliedDirection_ = model.Direction;
        var direction = model.Direction ?? Vector3.Zero;
        speed = MathF.Max(MathF.Abs(direction.Z), speed);
        target.SetFloat(AnimatorStateTag.strafeSpeedId, direction.X);
        target.SetFloat(AnimatorStateTag.forwardSpeedId, speed);
        HasDirection |= direction.Length() > LeastMovement;
        return speed;
    }

    private void StartRun(IAnimator target)
    {
        blendWalk_ = model.CanWalk;
        isRun_ = true;
        var stateName = blendWalk_ ? AnimatorStateTag.RUNWALK : AnimatorStateTag.RUN;
        AnimationLog.Write("animator play {0}", stateName);
        target.CrossFade(stateName, 1, model.walkTransitionDuration, 0, 0);
    }
}
