/*
 * Checks a request against the model and the state, cross-fades the animator to the clip's state,
 * and records in the shared AnimatorState when the clip ends and when idle is due. AnimatorUpdater
 * polls those moments in UpdateState and comes back through Play to repeat a loop or through
 * PlayIdle to fall back. SetAnimator has to come first, because nothing starts without an
 * animator.
 */
using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>Starts clips on one animator, if they may interrupt what it does, and notes when they will end.</summary>
public sealed class AnimatorPlayer(AnimatorModel model, AnimatorState state, AnimatorPlaySpeed playSpeed)
{
    private IAnimator? animator_;

    public void SetAnimator(IAnimator animator) => animator_ = animator;

    public bool Play(AnimationArgs args)
    {
        // IsReady can raise OnReady, which AnimatorUpdater wires to PlayInitialState, so the
        // initial pose may start inside this check, before the request itself goes on.
        if (!model.allowPlay || !state.IsReady() || animator_ is null || args.clipData is not { } clip)
            return false;
        if (state.Direction.HasDirection && (args.isMovement || model.preferMovement == true))
            return false;
        // ClipInProgress is false for idle clips, so a dormant request for an idle clip starts it
        // again.
        if (args.dormant && clip == state.LastClip && state.ClipInProgress)
        {
            Log.Info("Continue to play last dormant animation {0}, {1}", clip.name, args);
            return true;
        }

        if (model.childrenUpdated || state.IsBecomeVisibleFromLayer())
        {
            model.childrenUpdated = false;
            state.Reset();
        }

        if (args.GetDuration() == 0)
            AnimationUtils.CalcDuration(args);
        AnimationUtils.CalcTransition(args);
        var end = EngineEventInfo.time + FitSpeed(args, clip, animator_);
        // The offset is a fraction of the clip: a start moment of 0.5 in a 2 second clip gives
        // 0.25.
        var offset = args.respectOffset && clip.startMoment is { } start ? start / clip.duration : 0;
        Play(TakeStateName(args, clip), args.GetDuration(), args.GetTransitionDuration(), 0, offset, clip.name);
        if (state.Direction.HasDirection)
            state.Direction.Reset();

        state.LastArgs = args;
        state.LastClip = clip;
        state.IsIdle = clip.isIdle;
        state.ClipCompletedMoment = end;
        state.DirectionResetMoment = end + model.fallbackToIdleDelay;
        // Null means no fallback, since the updater's comparison of null with the current time is
        // false.
        state.IdlePending = args.allowIdleFallback ? end + model.fallbackToIdleDelay : null;
        model.playingIdle = clip == model.idleClip;
        model.dirty = false;
        return true;
    }

    public void Play(string stateName, float duration, float transitionDuration, int layer, float normalizedOffset, string? clipName)
    {
        if (animator_ is null)
            return;
        state.AccelerationEndMoment = (float)Time.Elapsed + model.accelerationDumpSeconds;
        state.Direction.Clear();
        AnimationLog.Write("animator play {0} {1} {2}", stateName, clipName, animator_.Object.Name);
        animator_.CrossFade(stateName, duration, transitionDuration, layer, normalizedOffset);
    }

    public void PlayInitialState()
    {
        AnimationLog.Write("animator play initial state {0}", animator_);
        animator_?.Reset();
        state.Reset();
        if (model.initArgs is not null)
            Play(model.initArgs);
    }

    public void PlayIdle()
    {
        // Cleared before the checks, so a fallback that is refused is not tried again on the next
        // update.
        state.IdlePending = null;
        if (state.Direction.HasDirection || AnimationDeveloperSettings.disableFallbackToIdle || !model.fallbackToIdle || model.idleClip is null)
            return;
        Play(new AnimationArgs { clipData = model.idleClip, transitionDuration = model.fallbackToIdleAbsoluteTransitionDuration });
    }

    private string TakeStateName(AnimationArgs args, AnimatorClipData clip)
    {
        // Flipping makes successive plays alternate between states A and B, so a repeated clip
        // fades from one state into the other. An initial pose keeps the current side.
        if (!args.initPose)
            state.Even = !state.Even;
        var name = state.Even ? clip.dynamicStateA : clip.dynamicStateB;
        return string.IsNullOrEmpty(name) ? clip.stateName : name;
    }

    /// <returns>The seconds for which the clip will be seen.</returns>
    private float FitSpeed(AnimationArgs args, AnimatorClipData clip, IAnimator animator)
    {
        var seconds = args.GetDuration();
        if (seconds > 0 && args.autoAdjustSpeedByDuration)
        {
            // A 2 second clip fitted into 0.5 seconds runs at speed 4 and is seen for 0.5 seconds.
            animator.speed = clip.duration / seconds;
            return seconds;
        }

        // Must precede the division, which needs the speed that will really apply: 3 seconds at
        // speed 1.5 are seen for 2.
        playSpeed.TryApplyPlaySpeed(animator);
        return seconds / animator.speed;
    }
}
