using System.Diagnostics.CodeAnalysis;

/// <summary>An object that belongs to a context and finds its services there.</summary>
public class ContextInstance : IContextInstance, IDisposable
{
    private bool initialized_;

    public Context context { get; set; } = null!;

    public void Init(Context context)
    {
        this.context = context;
        initialized_ = true;
        OnInit();
    }

    /// <inheritdoc cref="Context.GetSharedObject{T}()"/>
    public T GetSharedObject<T>() where T : class, IContextInstance => context.GetSharedObject<T>();

    public T? GetSharedObject<T>(bool allowLazy) where T : class, IContextInstance => context.GetSharedObject<T>(allowLazy);

    public bool GetSharedObject<T>([NotNullWhen(true)] out T? service, bool allowLazy = true)
        where T : class, IContextInstance => context.GetSharedObject(out service, allowLazy);

    /// <summary>Finds a service and never makes one.</summary>
    public bool TryGetSharedObject<T>([NotNullWhen(true)] out T? service) where T : class, IContextInstance =>
        context.GetSharedObject(out service, false);

    /// <summary>Runs all clean-up steps, even if one throws, and rethrows the first exception at the end.</summary>
    public void Dispose()
    {
        var failure = new FirstFailure();
        failure.Guard(DisposeSubscriptions);
        failure.Guard(OnDispose);
        if (initialized_)
            failure.Guard(DisposeIfInitialized);
        failure.Rethrow();
    }

    protected virtual void OnInit()
    {
    }

    protected virtual void DisposeIfInitialized()
    {
    }

    protected virtual void OnDispose()
    {
    }

    protected virtual void DisposeSubscriptions()
    {
    }
}
