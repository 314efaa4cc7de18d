using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using ObrelEngine.Utils;

/// <summary>
/// A context's services, looked up by their type. A service may be registered under further types (aliases); it is still initialised
/// and disposed only once.
/// </summary>
public sealed class Shared : IDisposable
{
    /// <summary>Refuses a second instance of a service anywhere in the program. On in development builds.</summary>
    public static bool strict;

    /// <summary>For every service type, the contexts that hold an instance. Filled while <see cref="strict"/> is on.</summary>
    private static readonly CachedMap<Type, Context> allServices_ = new();

    private readonly Context context_;

    /// <summary>The services in order of registration. Null once disposed, so that look-ups during disposal find nothing.</summary>
    private OrderedDictionary<Type, object>? services_ = [];

    internal Shared(Context context) => context_ = context;

    public bool Strict => strict && !context_.editor;

    private OrderedDictionary<Type, object> Services =>
        services_ ?? throw new ObjectDisposedException(nameof(Shared), $"The services of {context_} have been released.");

    /// <summary>Registers a new service, or returns the registered one with a warning.</summary>
    public T Add<T>() where T : class, IContextInstance => (T)Add(typeof(T));

    public object Add(Type type) => Add(type, null);

    /// <summary>Registers a service under its own type and under <typeparamref name="I"/>.</summary>
    public T AddAlias<T, I>() where T : class, I, new() where I : class, IContextInstance => (T)Add(typeof(T), typeof(I));

    /// <inheritdoc cref="AddAlias{T,I}"/>
    public I AddAlias<I>(Type type) where I : class
    {
        if (strict && !typeof(I).IsAssignableFrom(type))
            throw new InvalidOperationException(
                $"Trying to add alias {type.FullName} but it is not assignable from {typeof(I).FullName}");
        return (I)Add(type, typeof(I));
    }

    /// <summary>
    /// Returns the service, creating and registering it when it is missing. For an interface that nobody registered, reports an error and
    /// returns null.
    /// </summary>
    public T Get<T>() where T : class, IContextInstance => (T)Get(typeof(T))!;

    public bool Get<T>([NotNullWhen(true)] out T? service) where T : class, IContextInstance
    {
        service = (T?)Get(typeof(T));
        return service is not null;
    }

    public object? Get(Type type)
    {
        if (Services.TryGetValue(type, out var service))
            return service;
        if (!type.IsInterface)
            return Add(type);
        Exc.Report(
            ExcMap.SHARED_OBJECT_ERROR,
            "Trying to load interface which is not supported. Add interface realization beforehand.");
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? service) where T : class
    {
        object? found = null;
        services_?.TryGetValue(typeof(T), out found);
        service = (T?)found;
        return found is not null;
    }

    public bool TryGet(Type type, [NotNullWhen(true)] out object? service)
    {
        service = null;
        return services_ is not null && services_.TryGetValue(type, out service);
    }

    /// <summary>Releases a service and removes it under all of its types.</summary>
    public void Remove<T>()
    {
        if (services_ is null || !services_.TryGetValue(typeof(T), out var service))
            return;
        for (var i = services_.Count - 1; i >= 0; i--)
            if (ReferenceEquals(services_.GetAt(i).Value, service))
                services_.RemoveAt(i);
        Release(service);
    }

    /// <summary>Removes this one key. The service stays under its others and is not released.</summary>
    public void RemoveAlias<T>() => services_?.Remove(typeof(T));

    public void Dispose()
    {
        if (services_ is null)
            return;
        var services = services_;
        services_ = null;
        var released = new HashSet<object>(ReferenceEqualityComparer.Instance);
        foreach (var service in services.Values)
            if (released.Add(service))
                Release(service);
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        strict = false;
        allServices_.Clear();
    }

    private object Add(Type type, Type? alias)
    {
        var services = Services;
        object? aliased = null;
        if (alias is not null)
            services.TryGetValue(alias, out aliased);
        services.TryGetValue(type, out var service);

        // Everything that may refuse the service comes before its creation: a refused one must leave nothing behind.
        if (aliased is not null && !ReferenceEquals(aliased, service))
            throw new InvalidOperationException($"Trying to add alias {alias!.FullName} but it already exists");

        if (service is not null)
        {
            if (alias is null)
                Log.Warning("Trying to add service {0} but it already exists", type.FullName);
            else
                services.TryAdd(alias, service);
            return service;
        }

        if (Strict)
            CheckIsOnlyOne(type);
        service = Activator.CreateInstance(
            type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;
        if (Strict)
            allServices_.Add(type, context_);
        services.Add(type, service);
        if (alias is not null)
            services.TryAdd(alias, service);

        // Registered already, so that code run from the initialisation finds the service.
        (service as IContextInstance)?.Init(context_);
        return service;
    }

    private void CheckIsOnlyOne(Type type)
    {
        if (allServices_.TryGetLayer(type, out var holders) && !type.IsDefined(typeof(MultipleInstancesAttribute), false))
            throw new InvalidOperationException(
                $"Trying to add singleton {type.FullName} to {context_} but it already exists in context {holders.First()}");
    }

    private void Release(object service)
    {
        if (Strict)
            allServices_.TryRemove(service.GetType(), context_);
        try
        {
            (service as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, exc: exception);
        }
    }
}
