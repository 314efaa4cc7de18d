/*
 * Forwards playback calls to one engine Animator and keeps a single piece of state, the length of
 * the clip started last. CrossFade reads that length as the outgoing clip's and then stores the
 * new clip's, so calls have to come in the order in which the clips play. Reset clears it, and the
 * next cross-fade then measures against its own clip.
 */
using ObrelBundles;

namespace AnimationsModule;

/// <summary>
/// Adapts the engine's animator: converts cross-fade times from seconds to what the engine expects, fractions of the outgoing clip's length.
/// </summary>
public sealed class EngineAnimator(Animator animator) : IAnimator
{
    private float lastAnimationDuration_;

    public Animator Animator => animator;

    public float speed { get => animator.Speed; set => animator.Speed = value; }

    public EngineObject Object => animator;

    public bool SupportWalk => animator.Controller is OverrideController;

    public SceneObject sceneObject => animator.SceneObject;

    public void CrossFade(string stateName, float duration, float transitionDuration, int layer, float normalizedOffset)
    {
        // With nothing remembered, a 2 s clip faded over 0.5 s gives a share of 0.25; a 1 s clip
        // faded over 0.5 s after it also gives 0.25, since the outgoing length is 2 s.
        if (lastAnimationDuration_ == 0)
            lastAnimationDuration_ = duration;
        var share = transitionDuration / lastAnimationDuration_;
        if (AnimationDeveloperSettings.log)
            Log.Info("CrossFade({0}, {1}, {2}, {3}", stateName, share, duration, lastAnimationDuration_);
        if (share > 0)
            animator.CrossFade(stateName, share, layer, normalizedOffset);
        else
            animator.Play(stateName, layer, normalizedOffset);
        lastAnimationDuration_ = duration;
    }

    public bool IsReady() => animator.Exists() && animator.Enabled && animator.IsInitialized && animator.SceneObject.ActiveInHierarchy;

    public void SetFloat(int id, float value) => animator.SetFloat(id, value);

    public void Update(float deltaTime) => animator.Advance(deltaTime);

    public AnimatorData? GetClipsData() => null;

    public void Reset() => lastAnimationDuration_ = 0;

    public override string ToString() => animator.Name;
}
