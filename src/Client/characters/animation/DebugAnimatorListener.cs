namespace AnimationsModule;

/// <summary>A debugging aid: gets the footstep events from a receiver that accepts all clip events.</summary>
public sealed class DebugAnimatorListener : IDisposable
{
    public bool ListenToAllEvents;

    private AnimatorEventsReciever? eventsReceiver_;

    public void Listen(Animator animator, Action step)
    {
        eventsReceiver_ = animator.AddMissingComponent<AnimatorEventsReciever>();
        eventsReceiver_.Step -= step;
        eventsReceiver_.Step += step;
    }

    public void Dispose()
    {
        EngineObject.Destroy(eventsReceiver_);
        eventsReceiver_ = null;
    }
}
