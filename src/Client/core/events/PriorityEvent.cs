/// <summary>
/// An event without arguments that calls its handlers in order of priority, lowest first. Each is guarded by itself:
/// an exception becomes a report and skips nobody.
/// </summary>
public sealed class PriorityEvent : IPriorityEvent
{
    private static readonly Action<EventSubscription> invoke_ = static subscription => subscription.Invoke();

    /// <summary>The event's owner, named in reports about leaked subscriptions.</summary>
    public WeakReference<object>? holder;

    /// <summary>An optional queue that defers the handlers: with one, they run as its tasks.</summary>
    public ITaskQueue? queue;

    private readonly PriorityEventCollection<EventSubscription> collection_ = new();
    private int queuedPasses_;

    public int maxNewIterations
    {
        get => collection_.maxNewIterations;
        set => collection_.maxNewIterations = value;
    }

    public string? debugName
    {
        get => collection_.debugName;
        set => collection_.debugName = value;
    }

    /// <param name="onlyFreshInvoke">Not called by a raise that is already running.</param>
    public EventSubscription Subscribe(Action action, int sort = 0, bool alwaysValid = false, bool onlyFreshInvoke = false)
    {
        ArgumentNullException.ThrowIfNull(action);
        var raising = collection_.Raising || queuedPasses_ > 0;
        var subscription = new EventSubscription(action)
        {
            Sort = sort,
            alwaysValid = alwaysValid,
            Invoked = raising && onlyFreshInvoke,
        };
        collection_.Add(subscription);
        if (raising && !onlyFreshInvoke)
            queue?.Add(new InvokeEventSubscriptionTask(subscription));
        return subscription;
    }

    /// <summary>Ends every subscription of this handler.</summary>
    public void Unsubscribe(Action handler)
    {
        for (var i = collection_.Count - 1; i >= 0; i--)
            if (Equals(collection_[i].action, handler))
                collection_.RemoveAt(i).Dispose();
    }

    /// <summary>Removes this one subscription.</summary>
    public void Unsubscribe(BaseEventSubscription subscription)
    {
        for (var i = collection_.Count - 1; i >= 0; i--)
            if (ReferenceEquals(collection_[i], subscription))
                collection_.RemoveAt(i).Dispose();
    }

    public void Invoke()
    {
        if (queue is null)
            collection_.Iterate(invoke_);
        else
            InvokeQueued(queue);
    }

    /// <summary>Drops all subscriptions. The event can be used again.</summary>
    public void Dispose() => collection_.Drop();

    public BaseEventSubscription[]? GetSubscriptions() => collection_.Count == 0 ? null : collection_.ToArray();

    public void CheckSubscriptions() => LeakedSubscriptions.Report(GetSubscriptions(), holder);

    private void InvokeQueued(ITaskQueue queue)
    {
        if (collection_.Count == 0)
            return;
        queuedPasses_++;
        foreach (var subscription in collection_.ToArray())
            if (!subscription.Disposed)
                queue.Add(new InvokeEventSubscriptionTask(subscription));
        queue.Add(() => queuedPasses_--);
    }
}
