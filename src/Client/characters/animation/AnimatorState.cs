using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>The runtime state of one animator. Moments are seconds of game time.</summary>
public sealed class AnimatorState(AnimatorModel model)
{
    public readonly AnimatorDirection Direction = new(model);
    public AnimatorClipData? LastClip;

    /// <summary>Which of a slot's two alternating states was used last.</summary>
    public bool Even;
    public float LastAnimationDuration;
    public bool IsIdle;
    public float? ClipCompletedMoment;

    /// <summary>When to fall back to idle.</summary>
    public float? IdlePending;
    public float? DirectionResetMoment;
    public float AccelerationEndMoment;
    public AnimationArgs? LastArgs;

    private bool ready_;
    private IAnimator? animator_;
    private int engineLayer_;

    /// <summary>Raised from within <see cref="IsReady"/> when its result changes from false to true.</summary>
    public event Action? OnReady;

    public bool ClipInProgress => !IsIdle && EngineEventInfo.time < ClipCompletedMoment;

    public bool ClipIsComplete => IsIdle || ClipCompletedMoment <= EngineEventInfo.time;

    public bool IsReady()
    {
        var wasReady = ready_;
        ready_ = animator_?.IsReady() == true;
        if (ready_ && !wasReady)
        {
            model.dirty = true;
            OnReady?.Invoke();
        }

        return ready_;
    }

    public void SetAnimator(IAnimator? animator)
    {
        animator_ = Direction.animator = animator;
        engineLayer_ = animator?.sceneObject.Layer ?? 0;
    }

    public void Reset()
    {
        AnimationLog.Write("animator reset {0}", animator_);
        model.dirty = true;
        Direction.Reset();
        animator_?.Update(0);
    }

    /// <summary>True once after the object has moved to a layer that is not hidden.</summary>
    public bool IsBecomeVisibleFromLayer()
    {
        if (animator_ is null || animator_.sceneObject.Layer == engineLayer_)
            return false;
        engineLayer_ = animator_.sceneObject.Layer;
        return AnimatorSettings.hiddenLayers?.Contains(engineLayer_) == false;
    }
}
