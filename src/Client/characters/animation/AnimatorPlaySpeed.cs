namespace AnimationsModule;

/// <summary>Applies the model's playback speed for clips to an animator.</summary>
public sealed class AnimatorPlaySpeed(AnimatorModel animatorModel)
{
    public const float Fastest = 100;

    public void TryApplyPlaySpeed(IAnimator animator)
    {
        if (animatorModel.PlaySpeed is not { } speed || speed == animator.speed)
            return;
        AnimationLog.Write("animator speed play {0} {1}", speed, animator);
        animator.speed = Math.Clamp(speed, 0, Fastest);
    }
}
