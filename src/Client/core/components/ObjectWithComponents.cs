using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using ObrelEngine;
using ObrelEngine.Utils;

/// <summary>
/// An object, the master, made of components: at most one of each type, found by type, by interface or in sort order.
/// </summary>
public abstract class ObjectWithComponents<TObject, TComponent> : IRollPoolItem
    where TObject : ObjectWithComponents<TObject, TComponent>
    where TComponent : class, IComponent<TObject>, IComparable<TComponent>
{
    private static readonly Func<List<TComponent>> newList_ = static () => [];

    private readonly List<TComponent> sorted_ = [];

    /// <summary>The components by the type under which each was added, in insertion order.</summary>
    private Dictionary<Type, TComponent>? components_;
    private Dictionary<Type, List<TComponent>>? componentsByInterface_;
    private bool dirty_;

    /// <summary>The components in sort order; null until the first one is added. The list is reused.</summary>
    public IReadOnlyList<TComponent>? SortedComponents
    {
        get
        {
            if (components_ is null)
                return null;
            if (dirty_)
            {
                sorted_.Clear();
                sorted_.AddRange(components_.Values);
                sorted_.StableSort(static (a, b) => a.CompareTo(b));
                dirty_ = false;
            }

            return sorted_;
        }
    }

    /// <summary>Adds a component. One of the same type is replaced, and neither released nor disposed.</summary>
    public T AddComponent<T>() where T : class, TComponent, new()
    {
        var component = Instantiate<T>();
        Add(typeof(T), component);
        return component;
    }

    public TComponent AddComponent(Type type) => AddComponent(type, null)!;

    /// <summary>Adds a component unless the filter rejects its type.</summary>
    public TComponent? AddComponent(Type type, FilterAttribute? filter)
    {
        if (TryFilterOut(type, filter))
            return null;
        var component = (TComponent)Activator.CreateInstance(
            type, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions, null, null, null)!;
        Add(type, component);
        return component;
    }

    /// <summary>Adds every component type that the scanner knows for this family.</summary>
    public void AddAllComponents(IAssemblyScanner assemblyScanner, FilterAttribute? filter = null)
    {
        foreach (var type in assemblyScanner.GetTypesMapByNameSafe<TComponent>().Values)
            AddComponent(type, filter);
    }

    /// <param name="allowInheritance">Also find a component whose type derives from T or implements it.</param>
    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component, bool allowInheritance = false)
        where T : class, TComponent
    {
        component = null;
        if (components_ is null)
            return false;
        if (components_.TryGetValue(typeof(T), out var exact))
        {
            component = (T)exact;
            return true;
        }

        if (!allowInheritance)
            return false;
        foreach (var (type, candidate) in components_)
        {
            if (!typeof(T).IsAssignableFrom(type))
                continue;
            component = (T)candidate;
            return true;
        }

        return false;
    }

    public T? GetComponent<T>(bool allowInheritance = false) where T : class, TComponent
    {
        TryGetComponent<T>(out var component, allowInheritance);
        return component;
    }

    public T GetOrSetComponent<T>(bool allowInheritance = false) where T : class, TComponent, new() =>
        TryGetComponent<T>(out var component, allowInheritance) ? component : AddComponent<T>();

    public void ForEachComponents<T>(Action<T> action) where T : class
    {
        if (components_ is null)
            return;
        foreach (var (type, component) in components_)
            if (typeof(T).IsAssignableFrom(type))
                action((T)(object)component);
    }

    /// <summary>All components with this interface, as a live view until the next component is added.</summary>
    public bool TryGetComponentsByInterface<T>(out ReadOnlyCastList<T, TComponent> list) where T : class
    {
        list = default;
        if (components_ is null)
            return false;
        componentsByInterface_ ??= IndexByInterface(components_);
        if (!componentsByInterface_.TryGetValue(typeof(T), out var found))
            return false;
        list = new ReadOnlyCastList<T, TComponent>(found);
        return true;
    }

    public virtual void OnRelease()
    {
    }

    /// <summary>Disposes all components, even if one throws, and rethrows the first exception at the end.</summary>
    public virtual void Dispose()
    {
        if (components_ is null)
            return;
        var failure = new FirstFailure();
        foreach (var component in components_.Values)
            failure.Dispose(component);
        components_.Clear();
        componentsByInterface_ = null;
        dirty_ = true;
        failure.Rethrow();
    }

    /// <summary>Makes the component for <see cref="AddComponent{T}()"/>.</summary>
    protected virtual T Instantiate<T>() where T : class, TComponent, new() => new();

    private static bool TryFilterOut(Type type, FilterAttribute? filter)
    {
        if (filter is null)
            return false;
        var marks = type.GetCustomAttributes<FilterAttribute>(false).ToArray();
        return marks.Length > 0 && !Array.Exists(marks, filter.Contains);
    }

    private static Dictionary<Type, List<TComponent>> IndexByInterface(Dictionary<Type, TComponent> components)
    {
        var index = new Dictionary<Type, List<TComponent>>();
        foreach (var (type, component) in components)
            foreach (var found in type.GetInterfaces())
                index.GetOrSetNonAlloc(found, newList_).Add(component);
        return index;
    }

    private void Add(Type type, TComponent component)
    {
        components_ ??= [];
        components_[type] = component;
        componentsByInterface_ = null;
        dirty_ = true;
        component.Init((TObject)this);
    }
}
