/// <summary>
/// An event with one argument whose handlers run by ascending sort value. Raised from inside one of its handlers, it
/// delivers the new argument at once, and handlers not reached yet never get the outer one: a handler should read
/// the current state instead of adding up differences.
/// </summary>
public sealed class PriorityEvent<T> : IPriorityEvent
{
    /// <summary>The event's owner, named in reports about leaked subscriptions.</summary>
    public WeakReference<object>? holder;

    private readonly PriorityEventCollection<EventSubscription<T>> collection_ = new();
    private Action<EventSubscription<T>>? cachedInvoke_;
    private T args_ = default!;

    public IDisposable Subscribe(Action<T> action, int sort = 0, bool alwaysValid = false)
    {
        cachedInvoke_ ??= TryInvoke;
        var subscription = new EventSubscription<T>(action) { Sort = sort, alwaysValid = alwaysValid };
        collection_.Add(subscription);
        return subscription;
    }

    /// <summary>Removes every subscription of this handler, without disposing it.</summary>
    public void Unsubscribe(Action<T> handler)
    {
        for (var i = collection_.Count - 1; i >= 0; i--)
            if (Equals(collection_[i].action, handler))
                collection_.RemoveAt(i);
    }

    /// <summary>Disposes every subscription with the same handler as this one.</summary>
    public void Unsubscribe(IDisposable subscription)
    {
        if (subscription is EventSubscription<T> element)
            collection_.IterateAndRemove(element);
    }

    public void Invoke(T args)
    {
        if (cachedInvoke_ is null)
            return;
        args_ = args;
        collection_.Iterate(cachedInvoke_);
    }

    /// <summary>Removes every subscription without disposing it.</summary>
    public void Clear() => collection_.Clear();

    public void Dispose() => collection_.Dispose();

    public BaseEventSubscription[]? GetSubscriptions() => collection_.Count == 0 ? null : collection_.ToArray();

    public void CheckSubscriptions() => LeakedSubscriptions.Report(GetSubscriptions(), holder);

    private void TryInvoke(EventSubscription<T> subscription) => subscription.Invoke(args_);
}
