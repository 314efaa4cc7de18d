namespace AnimationsModule;

/// <summary>For developers: takes the steps from a receiver that knows all events.</summary>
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
