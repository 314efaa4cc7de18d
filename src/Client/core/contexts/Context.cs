using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

/// <summary>
/// A named scope of services in the tree of contexts. A context sees its own services and those of its ancestors. Disposing it disposes its
/// children, disposables, services and subscriptions. Main thread only.
/// </summary>
public sealed class Context : IDisposable
{
    /// <summary>The root context, which lives as long as the game; set at start-up.</summary>
    public static Context root = null!;

    public readonly Shared shared;
    public readonly GlobalEventsController events;
    public readonly IAssemblyScanner assemblyScanner;
    public readonly string name;

    /// <summary>True for a context of editor tools: no strict registry, and no add-ons that do not run while editing.</summary>
    public bool editor;
    public bool disposed;
    public Content? content;

    private readonly Context? parent_;
    private readonly List<Context> children_ = [];
    private readonly List<IDisposable> disposables_ = [];
    private bool disposing_;

    /// <param name="content">Null to use the parent's.</param>
    /// <param name="scanner">Null to use the parent's.</param>
    public Context(string name, Context? parent, Content? content = null, IAssemblyScanner? scanner = null)
    {
        this.name = name;
        this.content = content ?? parent?.content;
        editor = parent?.editor ?? false;
        parent_ = parent;
        parent?.children_.Add(this);
        shared = new Shared(this);
        events = new GlobalEventsController();
        assemblyScanner = scanner ?? parent?.assemblyScanner ?? new DynamicAssemblyScanner();
    }

    /// <summary>
    /// Returns the nearest service of this type, here or in an ancestor. One that exists nowhere is created in this context, and so is
    /// disposed with it. For an interface that nobody registered, reports an error and returns null.
    /// </summary>
    public T GetSharedObject<T>() where T : class, IContextInstance
    {
        GetSharedObject<T>(out var service);
        return service!;
    }

    public T? GetSharedObject<T>(bool allowLazy) where T : class, IContextInstance
    {
        GetSharedObject<T>(out var service, allowLazy);
        return service;
    }

    /// <param name="allowLazy">Make the service when it exists nowhere.</param>
    public bool GetSharedObject<T>([NotNullWhen(true)] out T? service, bool allowLazy = true)
        where T : class, IContextInstance
    {
        if (shared.TryGet(out service) || TryFindServiceInParents(out service))
            return true;
        if (!allowLazy)
            return false;
        if (ZeltroveUtilsDeveloperSettings.logLazyInstantiation)
            Log.Info("Lazy instantiate {0} in {1}", typeof(T).FullName, this);
        return shared.Get(out service);
    }

    public bool TryFindServiceInParents<T>([NotNullWhen(true)] out T? service) where T : class
    {
        for (var context = parent_; context is not null; context = context.parent_)
            if (context.shared.TryGet(out service))
                return true;
        service = null;
        return false;
    }

    public bool TryFindServiceInParents(Type type, [NotNullWhen(true)] out object? service)
    {
        for (var context = parent_; context is not null; context = context.parent_)
            if (context.shared.TryGet(type, out service))
                return true;
        service = null;
        return false;
    }

    /// <summary>Searches this context and then its descendants, and never creates a service. For developer tools.</summary>
    public bool TryFindServiceDebug<T>([NotNullWhen(true)] out T? service) where T : class, IContextInstance =>
        TryFindServiceInChildrenDebug(out service);

    /// <inheritdoc cref="TryFindServiceDebug{T}"/>
    public bool TryFindServiceInChildrenDebug<T>([NotNullWhen(true)] out T? service) where T : class
    {
        var found = TryFindServiceInChildrenDebug(typeof(T), out var value);
        service = (T?)value;
        return found;
    }

    /// <inheritdoc cref="TryFindServiceDebug{T}"/>
    public bool TryFindServiceInChildrenDebug(Type type, [NotNullWhen(true)] out object? service)
    {
        if (shared.TryGet(type, out service))
            return true;
        foreach (var child in children_)
            if (child.TryFindServiceInChildrenDebug(type, out service))
                return true;
        return false;
    }

    /// <summary>Finds this context or its first descendant with this name.</summary>
    public bool TryFindContext(string name, [NotNullWhen(true)] out Context? context)
    {
        context = this;
        if (this.name == name)
            return true;
        foreach (var child in children_)
            if (child.TryFindContext(name, out context))
                return true;
        context = null;
        return false;
    }

    /// <summary>The content of this context, or else the first found below it.</summary>
    public Content? FindContent()
    {
        var found = content;
        for (var i = 0; found is null && i < children_.Count; i++)
            found = children_[i].FindContent();
        return found;
    }

    /// <summary>Raises an event here, before that in all descendants, deepest first, and after that in the ancestors.</summary>
    public void InvokeEvent<T>(bool bubbleUp, bool fallDown) where T : GlobalEvent
    {
        if (fallDown)
        {
            // A handler may end its own context, which takes it out of this list.
            for (var i = 0; i < children_.Count;)
            {
                var child = children_[i];
                child.InvokeEventInChildren<T>();
                if (i < children_.Count && ReferenceEquals(children_[i], child))
                    i++;
            }
        }

        events.Invoke<T>();
        if (bubbleUp)
            parent_?.InvokeEventInParents<T>();
    }

    /// <summary>Raises an event in all descendants, deepest first, and then here.</summary>
    public void InvokeEventInChildren<T>() where T : GlobalEvent => InvokeEvent<T>(false, true);

    /// <summary>Raises an event here and then in each ancestor.</summary>
    public void InvokeEventInParents<T>() where T : GlobalEvent => InvokeEvent<T>(true, false);

    /// <summary>Releases the disposable together with this context.</summary>
    public T AddDisposable<T>(T disposable) where T : IDisposable
    {
        disposables_.Add(disposable);
        return disposable;
    }

    /// <summary>
    /// Disposes the object with this context, but holds only a weak reference to it. For queues, which are created all the time and which a
    /// long-lived context must not keep alive.
    /// </summary>
    internal void AddWeakDisposable(IDisposable disposable)
    {
        if (!disposing_ && disposables_.Count == disposables_.Capacity)
            disposables_.RemoveAll(static entry => entry is WeakDisposable { IsAlive: false });
        disposables_.Add(new WeakDisposable(disposable));
    }

    /// <summary>Disposes this context with all that belongs to it, and removes it from the tree.</summary>
    public void Dispose()
    {
        DisposeContents();
        parent_?.children_.Remove(this);
    }

    void IDisposable.Dispose() => DisposeContents();

    public override string ToString() => parent_ is null ? $"Context {name}" : $"Context {name} child of {parent_.name}";

    [ResetsStatics]
    private static void ResetStatics() => root = null!;

    private void DisposeContents()
    {
        if (disposing_)
            return;
        disposing_ = true;

        events.Invoke<ContextDisposed>();
        while (children_.Count > 0)
            children_[0].Dispose();
        for (var i = 0; i < disposables_.Count; i++)
            Release(disposables_[i]);
        disposables_.Clear();
        shared.Dispose();
        events.Dispose();
        Log.Info("Disposed {0}", name);
        disposed = true;
    }

    private static void Release(IDisposable disposable)
    {
        try
        {
            disposable.Dispose();
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, exc: exception);
        }
    }

    private sealed class WeakDisposable(IDisposable target) : IDisposable
    {
        private readonly WeakReference<IDisposable> target_ = new(target);

        public bool IsAlive => target_.TryGetTarget(out _);

        public void Dispose()
        {
            if (target_.TryGetTarget(out var disposable))
                disposable.Dispose();
        }
    }
}
