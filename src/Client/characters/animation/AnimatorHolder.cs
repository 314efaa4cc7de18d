/*
 * Builds one model and one state and shares them among the player, updater, settings and step
 * reporter, so that a change made through one is seen by the others. The movement and culling
 * setters only write to the model, and the updater, run by the context's update event, applies it.
 * Play goes straight to the player. An animator has to be set before there is anything to drive.
 */
using System.Numerics;
using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>Owns the objects that drive one character's animator, and updates them in each frame of its context until it is disposed.</summary>
public sealed class AnimatorHolder : IDisposable
{
    public readonly AnimatorModel model = new() { AnimatorCullingMode = AnimatorCulling.Everything };

    private readonly AnimatorPlayer player_;
    private readonly AnimatorState state_;
    private readonly AnimatorUpdater updater_;
    private readonly AnimatorSettings settings_;
    private readonly AnimatorStepReporter stepReporter_;
    private readonly IDisposable subscription_;
    private IAnimator? animator_;

    public AnimatorHolder(Context context)
    {
        // Settings and player must share this one object, or they would work with separate play
        // speeds.
        var playSpeed = new AnimatorPlaySpeed(model);
        state_ = new AnimatorState(model);
        settings_ = new AnimatorSettings(playSpeed);
        player_ = new AnimatorPlayer(model, state_, playSpeed);
        updater_ = new AnimatorUpdater(model, state_, settings_, player_);
        stepReporter_ = new AnimatorStepReporter(updater_, callback: null);
        subscription_ = context.events.Subscribe<EngineUpdateEvent>(updater_.UpdateState);
    }

    /// <summary>
    /// Null before the first SetAnimator and again after Dispose.
    /// </summary>
    public IAnimator? GetAnimator() => animator_;

    public void SetAnimator(IAnimator? animator)
    {
        // Null is ignored and the former animator stays in use; only Dispose detaches it.
        if (animator is null)
            return;
        animator_ = animator;
        state_.SetAnimator(animator);
        settings_.SetAnimator(animator);
        stepReporter_.SetAnimator(animator);
        updater_.SetAnimator(animator);
        player_.SetAnimator(animator);
        // Comes last, when the state, settings and player already hold the new animator.
        updater_.Initialize();
    }

    public void SetController(AnimatorController controller)
    {
        // Setting the same controller again must not initialize the updater anew.
        if (updater_.engineController == controller)
            return;
        updater_.engineController = controller;
        Initialize();
    }

    public void Initialize()
    {
        updater_.Initialize();
        stepReporter_.Update();
    }

    /// <summary>
    /// Runs the frame update at once, without waiting for the event.
    /// </summary>
    public void UpdateState() => updater_.UpdateState();

    /// <summary>Returns true when the animator is ready to play.</summary>
    public bool Loaded() => state_.IsReady();

    public void Enable() => settings_.Enabled = true;

    public bool Play(AnimationArgs args) => player_.Play(args);

    public void Play(string stateName, float duration, float transitionDuration, int layer, float normalizedOffset) =>
        player_.Play(stateName, duration, transitionDuration, layer, normalizedOffset, null);

    public void SetCullingMode(AnimatorCulling mode) => model.AnimatorCullingMode = mode;

    /// <summary>
    /// Also reaches the model's slaves. OverrideWalkSpeed, while set, still wins when the speed is
    /// read.
    /// </summary>
    public void SetWalkSpeed(float value) => model.WalkSpeed = value;

    /// <summary>
    /// With null, the forward blend parameter follows the walk speed.
    /// </summary>
    public void SetDirection(Vector3? direction) => model.Direction = direction;

    public void Dirtify() => model.dirty = true;

    /// <param name="stateName">The state name of the last clip, running or not.</param>
    public bool IsClipInProgress(out string? stateName)
    {
        // Null when there is no last clip, as after the run state has started.
        stateName = state_.LastClip?.stateName;
        return state_.ClipInProgress;
    }

    public void Dispose()
    {
        // Unsubscribing comes first, so that no later frame reaches the disposed updater.
        subscription_.Dispose();
        updater_.Dispose();
        stepReporter_.Dispose();

        // Requests that still wait in a queue are dropped.
        state_.SetAnimator(null);
        animator_ = null;
    }

    public override string ToString() => $"AnimatorHolder of {animator_}";
}
