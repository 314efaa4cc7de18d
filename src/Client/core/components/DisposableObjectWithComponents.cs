/// <summary>An object made of components that also ends its subscriptions when it is disposed.</summary>
public abstract class DisposableObjectWithComponents<TObject, TComponent> : ObjectWithComponents<TObject, TComponent>
    where TObject : ObjectWithComponents<TObject, TComponent>
    where TComponent : class, IComponent<TObject>, IComparable<TComponent>
{
    private readonly Disposables disposables_ = new();
    private bool disposing_;

    public bool Disposed { get; private set; }

    /// <summary>
    /// Releases the disposables, then the object's own, then the components. The first failure is thrown at the end;
    /// a second call does nothing.
    /// </summary>
    public override void Dispose()
    {
        if (disposing_)
            return;
        disposing_ = true;
        var failure = new FirstFailure();
        failure.Guard(disposables_.Release);
        failure.Guard(OnDispose);
        failure.Guard(base.Dispose);
        Disposed = true;
        failure.Rethrow();
    }

    /// <summary>Adds an object to be disposed together with this one, in the order of adding.</summary>
    protected T AddDisposable<T>(T disposable) where T : IDisposable => disposables_.Add(disposable);

    protected IDisposable AddDisposable(IDisposable disposable) => disposables_.Add(disposable);

    protected void AddDisposable(Action action) => disposables_.Add(action);

    protected void AddDisposables(IDisposable[] disposables) => disposables_.AddRange(disposables);

    /// <summary>Subscribes at once, and unsubscribes when this object is disposed.</summary>
    protected void Subscribe(Action subscribe, Action unsubscribe) => disposables_.Subscribe(subscribe, unsubscribe);

    protected IDisposable Subscribe<T>(
        PriorityEvent<T> priorityEvent, Action<T> handler, int sort = 0, bool alwaysValid = false) =>
        disposables_.Subscribe(priorityEvent, handler, sort, alwaysValid);

    protected virtual void OnDispose()
    {
    }
}
