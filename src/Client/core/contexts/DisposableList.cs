/// <summary>A list of disposables and subscriptions that are disposed together with it. For objects that are not services.</summary>
public class DisposableList : IDisposable
{
    private readonly Disposables disposables_ = new();

    public bool Disposed { get; protected set; }

    /// <summary>Adds an object to be disposed together with this one, in the order of adding.</summary>
    public T AddDisposable<T>(T disposable) where T : IDisposable => disposables_.Add(disposable);

    public IDisposable AddDisposable(IDisposable disposable) => disposables_.Add(disposable);

    public void AddDisposable(Action action) => disposables_.Add(action);

    public void AddDisposables(IDisposable[] disposables) => disposables_.AddRange(disposables);

    public void Subscribe(IDisposable disposable) => disposables_.Add(disposable);

    public EventSubscription Subscribe(PriorityEvent priorityEvent, Action handler, int sort = 0, bool alwaysValid = false) =>
        disposables_.Subscribe(priorityEvent, handler, sort, alwaysValid);

    public IDisposable Subscribe<T>(
        PriorityEvent<T> priorityEvent, Action<T> handler, int sort = 0, bool alwaysValid = false) =>
        disposables_.Subscribe(priorityEvent, handler, sort, alwaysValid);

    /// <summary>Subscribes at once, and unsubscribes when this object is disposed.</summary>
    public void Subscribe(Action subscribe, Action unsubscribe) => disposables_.Subscribe(subscribe, unsubscribe);

    /// <summary>Disposes all entries, then runs <see cref="OnDispose"/>; the first exception is rethrown at the end.</summary>
    public void Dispose()
    {
        var failure = new FirstFailure();
        failure.Guard(disposables_.Release);
        failure.Guard(OnDispose);
        Disposed = true;
        failure.Rethrow();
    }

    protected virtual void OnDispose()
    {
    }
}
