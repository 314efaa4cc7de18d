namespace ObrelEngine.Infrastructure;

/// <summary>A task that polls once a frame whether it has finished. Its context needs frame events.</summary>
public abstract class FrameTask : AsynchronousTask, IDisposable
{
    private EventSubscription? subscription_;
    private bool disposed_;

    /// <summary>Stops polling, without completing the task.</summary>
    public virtual void Dispose()
    {
        disposed_ = true;
        subscription_?.Dispose();
    }

    /// <summary>Starts polling with the next frame event. One that is being raised right now does not count.</summary>
    protected void WatchFrames()
    {
        if (!disposed_)
            subscription_ = context.events.Subscribe<EngineUpdateEvent>(CheckFrame, onlyFreshInvoke: true);
    }

    protected abstract bool HasEnded();

    private void CheckFrame()
    {
        if (!HasEnded())
            return;
        subscription_!.Dispose();
        Complete();
    }
}
