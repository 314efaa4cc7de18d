namespace ObrelEngine.Infrastructure;

/// <summary>A task that looks once a frame whether it has ended. Its context needs frame events.</summary>
public abstract class FrameTask : AsynchronousTask, IDisposable
{
    private EventSubscription? subscription_;
    private bool disposed_;

    /// <summary>Ends the looking; the task itself stays as it is.</summary>
    public virtual void Dispose()
    {
        disposed_ = true;
        subscription_?.Dispose();
    }

    /// <summary>From the next frame event on. One that is being raised right now does not count.</summary>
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
