using System.Collections.Concurrent;

/// <summary>The event bus of one context. Reaches its own subscribers only; <see cref="Context"/> raises on several.</summary>
public sealed class GlobalEventsController : IDisposable
{
    private static readonly Func<Type, PriorityEvent> add_ = static type => new PriorityEvent { debugName = type.Name };
    private static readonly Predicate<EventSubscription> isDisposed_ = static subscription => subscription.Disposed;

    private readonly ConcurrentDictionary<Type, PriorityEvent> events_ = new();
    private readonly List<EventSubscription> subscriptions_ = [];

    /// <param name="sort">Lower values run first.</param>
    /// <param name="autoUnsubscribe">Unsubscribes after the first call.</param>
    /// <param name="onlyFreshInvoke">Not called by a raise that is already running.</param>
    public EventSubscription Subscribe<T>(
        Action handler, int sort = 0, bool autoUnsubscribe = false, bool onlyFreshInvoke = false) where T : GlobalEvent
    {
        var subscription = events_.GetOrAdd(typeof(T), add_).Subscribe(handler, sort, false, onlyFreshInvoke);
        if (autoUnsubscribe)
            subscription.shots = 1;

        // Ended subscriptions go whenever the list would have to grow.
        if (subscriptions_.Count == subscriptions_.Capacity)
            subscriptions_.RemoveAll(isDisposed_);
        subscriptions_.Add(subscription);
        return subscription;
    }

    /// <summary>Runs the handler once, on the next raise that starts after this call.</summary>
    public EventSubscription SubscribeNextCall<T>(Action handler) where T : GlobalEvent =>
        Subscribe<T>(handler, 0, true, true);

    /// <summary>Ends every subscription of this handler to <typeparamref name="T"/>.</summary>
    public void Unsubscribe<T>(Action handler)
    {
        if (events_.TryGetValue(typeof(T), out var found))
            found.Unsubscribe(handler);
    }

    public void Invoke<T>() where T : GlobalEvent
    {
        var handled = events_.TryGetValue(typeof(T), out var found);
        if (handled)
            found!.Invoke();
        if (EventClass<T>.Logged)
            Log.Info("{0} invoked {1}.", typeof(T).FullName, handled ? "and handled" : "but has no subscribers");
    }

    /// <summary>Ends every subscription. The bus can be used again.</summary>
    public void Dispose()
    {
        foreach (var found in events_.Values)
            found.Dispose();
        events_.Clear();
        foreach (var subscription in subscriptions_)
            subscription.Dispose();
        subscriptions_.Clear();
    }

    private static class EventClass<T>
    {
        public static readonly bool Logged = typeof(T).IsSubclassOf(typeof(LoggedGlobalEvent));
    }
}
