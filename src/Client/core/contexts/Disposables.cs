using SharedObjectExtension;

/// <summary>
/// The disposables that an object owns, disposed in the order of adding. The shared implementation for services,
/// <see cref="DisposableList"/> and objects with components.
/// </summary>
internal sealed class Disposables
{
    private readonly List<IDisposable> entries_ = [];

    public T Add<T>(T disposable) where T : IDisposable
    {
        if (disposable is null)
            throw new ArgumentNullException(nameof(disposable));
        entries_.Add(disposable);
        return disposable;
    }

    public void Add(Action action) => entries_.Add(new DisposableAction(action));

    public void AddRange(IDisposable[] disposables) => entries_.AddRange(disposables);

    public void Subscribe(Action subscribe, Action unsubscribe)
    {
        subscribe();
        Add(unsubscribe);
    }

    public EventSubscription Subscribe(PriorityEvent priorityEvent, Action handler, int sort, bool alwaysValid) =>
        Add(priorityEvent.Subscribe(handler, sort, alwaysValid));

    public IDisposable Subscribe<T>(PriorityEvent<T> priorityEvent, Action<T> handler, int sort, bool alwaysValid) =>
        Add(priorityEvent.Subscribe(handler, sort, alwaysValid));

    /// <summary>
    /// Disposes all entries, those added meanwhile included, and then rethrows the first exception. The entries stay: a second call
    /// disposes them again.
    /// </summary>
    public void Release()
    {
        var failure = new FirstFailure();
        for (var i = 0; i < entries_.Count; i++)
            failure.Dispose(entries_[i]);
        failure.Rethrow();
    }
}
