/*
 * Attaches an AnimatorStepEventReciever to the animator and passes its Step event to the callback.
 * OnModelUpdated attaches or destroys the receiver according to the model's switch. When Debug
 * listens to all events, it is given ReportStep and no receiver is attached.
 */
namespace AnimationsModule;

/// <summary>Forwards a character's footstep events, if its model enables them.</summary>
public sealed class AnimatorStepReporter : IDisposable
{
    private readonly Action? callback_;
    private Animator? animator_;
    private AnimatorStepEventReciever? stepReceiver_;

    public AnimatorStepReporter(AnimatorUpdater updater, Action? callback)
    {
        callback_ = callback;
        updater.OnModelUpdated += OnModelUpdated;
    }

    public DebugAnimatorListener Debug { get; } = new();

    public void SetAnimator(IAnimator animator)
    {
        animator_ = (animator as EngineAnimator)?.Animator;
        Update();
    }

    public void Update()
    {
        if (Debug.ListenToAllEvents && animator_.Exists())
            Debug.Listen(animator_, ReportStep);
    }

    public void Initialize()
    {
        // An existing receiver ends the call here, so repeated model updates do not attach or
        // subscribe again.
        if (Debug.ListenToAllEvents || !animator_.Exists() || stepReceiver_.Exists())
            return;
        stepReceiver_ = animator_.AddMissingComponent<AnimatorStepEventReciever>();
        // The component may already have been on the object with this handler subscribed. Removing
        // it first keeps one report per step, and removing an absent handler does nothing.
        stepReceiver_.Step -= ReportStep;
        stepReceiver_.Step += ReportStep;
    }

    public void Release()
    {
        EngineObject.Destroy(stepReceiver_);
        stepReceiver_ = null;
    }

    public void ReportStep() => callback_?.Invoke();

    public void Dispose()
    {
        Debug.Dispose();
        Release();
    }

    private void OnModelUpdated(AnimatorModel model)
    {
        if (model.useStepEventReciever)
            Initialize();
        else
            Release();
    }
}
