/// <summary>
/// The usual base of services. Start-up code goes into <see cref="Initialize"/>; whatever was subscribed or added
/// is released before the service's own teardown.
/// </summary>
public class SharedObjectWithDisposeFlagCheck : SharedObject
{
    private readonly Disposables disposables_ = new();

    public bool Disposed { get; private set; }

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

    protected override void OnInit() => Initialize();

    protected virtual void Initialize()
    {
    }

    protected sealed override void DisposeSubscriptions()
    {
        try
        {
            disposables_.Release();
        }
        finally
        {
            Disposed = true;
        }
    }
}
