/*
 * TryUpdateDirection starts the run state, leaves the playing clip alone, or resets the direction
 * and tells its caller to go idle. Clear prepares the shared model and state for whatever follows
 * a finished clip.
 */
using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>Decides between walking and the clip that is playing.</summary>
public sealed class AnimatorDirectionUpdater(AnimatorModel model, AnimatorState state)
{
    /// <returns>True when the character has nothing left to do and should stand idle.</returns>
    public bool TryUpdateDirection()
    {
        if (!model.AllowRun || (model.preferMovement == false && state.ClipInProgress))
        {
            // Walking is barred here, so a character still flagged as moving goes idle once no
            // clip is in progress.
            if (!state.Direction.HasDirection || state.ClipInProgress)
                return false;
        }
        else if (state.Direction.TryCrossFade(IsAllowCrossFade()))
        {
            // The run state replaces the clip, so a pending idle or reset must not fire later.
            state.IdlePending = state.DirectionResetMoment = null;
            state.LastClip = null;
            // A run clip of 0.33 s or less, or none, counts as 5 s.
            state.LastAnimationDuration = model.runClip is { duration: > 0.33f } run ? run.duration : 5;
            return false;
        }
        else if (IsToReset())
        {
            state.DirectionResetMoment = null;
        }
        else
        {
            return false;
        }

        state.Direction.Reset();
        return true;
    }

    /// <summary>Resets the state when a clip is over.</summary>
    public void Clear()
    {
        model.dirty = true;
        state.ClipCompletedMoment = null;
        state.IsIdle = false;
        state.Direction.Clear();
    }

    private bool IsAllowCrossFade() =>
        !model.preferMovementWhenAcceleratingOnly || !state.ClipInProgress
        || (state.Direction.Accelerating && Time.Elapsed > state.AccelerationEndMoment);

    /// <summary>
    /// A null reset moment compares as false and so counts as passed.
    /// </summary>
    private bool IsToReset() =>
        state.LastClip is { isIdle: false, clip.Loops: false } && !(state.DirectionResetMoment > EngineEventInfo.time) && !state.Direction.HasDirection;
}
