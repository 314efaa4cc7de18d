using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>The per-frame update of one animator: repeats loops, falls back to idle, and applies the model when it has changed.</summary>
public sealed class AnimatorUpdater : IDisposable
{
    private const float SettledVelocity = 0.001f;

    /// <summary>The controller to give the animator. When null, the animator keeps its own.</summary>
    public AnimatorController? engineController;

    private readonly AnimatorModel model_;
    private readonly AnimatorPlayer player_;
    private readonly AnimatorDirectionUpdater direction_;
    private readonly AnimatorState state_;
    private readonly AnimatorSettings settings_;
    private IAnimator? animator_;

    public AnimatorUpdater(AnimatorModel model, AnimatorState state, AnimatorSettings settings, AnimatorPlayer player)
    {
        model_ = model;
        state_ = state;
        settings_ = settings;
        player_ = player;
        direction_ = new AnimatorDirectionUpdater(model, state);
        state.OnReady += player.PlayInitialState;
        OnModelUpdated += settings.ApplyFromModel;
    }

    public event Action<AnimatorModel>? OnModelUpdated;

    public void SetAnimator(IAnimator animator) => animator_ = animator;

    public void Initialize()
    {
        if (animator_ is EngineAnimator { Animator: var component } && component.Exists())
        {
            component.Enabled = settings_.Enabled;
            component.Controller = engineController = engineController.OrNone() ?? component.Controller;
        }

        if (state_.IsReady())
            player_.PlayInitialState();
        UpdateState();
    }

    public void UpdateState()
    {
        if (AnimationDeveloperSettings.disableMobsBehaviour)
            return;
        if (state_.ClipIsComplete)
            HandleClipEnd();
        if (state_.IdlePending <= EngineEventInfo.time)
            player_.PlayIdle();
        if (!state_.IsReady() || !settings_.Enabled)
            return;

        var becameVisible = state_.IsBecomeVisibleFromLayer();
        if (becameVisible || model_.childrenUpdated)
        {
            model_.childrenUpdated = false;
            state_.Reset();
            if (becameVisible)
                player_.PlayInitialState();
        }

        if (model_.dirty)
            ApplyModel();
    }

    public void Dispose()
    {
        animator_ = null;
        engineController = null;
    }

    private void HandleClipEnd()
    {
        // An idle clip counts as complete from its start, so that anything may replace it. Its loop still waits for its end.
        if (state_.LastArgs is not { loop: true } repeated || state_.Direction.HasDirection)
            direction_.Clear();
        else if (state_.ClipCompletedMoment <= EngineEventInfo.time)
            player_.Play(repeated);
    }

    private void ApplyModel()
    {
        if (direction_.TryUpdateDirection())
            player_.PlayIdle();
        OnModelUpdated?.Invoke(model_);

        // A walk speed that is still being smoothed needs the next frame, too.
        if (MathF.Abs(state_.Direction.applyVelocity) < SettledVelocity && !state_.Direction.IsWaitingForTime)
            model_.dirty = false;
    }
}
