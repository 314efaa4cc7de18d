namespace Quarn.ContentBuilder.ReadBack;

/// <summary>The objects of a scene or a template, whether they are active or not.</summary>
internal sealed class ObjectTree(IReadOnlyList<SceneObject> roots)
{
    private readonly List<Component> components = [.. roots.SelectMany(Below<Component>)];

    public IEnumerable<T> All<T>() => components.OfType<T>();

    public static List<T> Below<T>(SceneObject root) where T : class
    {
        var found = new List<T>();
        root.GetComponentsInChildren(found, includeInactive: true);
        return found;
    }

    /// <summary>Whether it will be active once its scene runs.</summary>
    public static bool IsActive(Component component) => Upwards(component.Transform).All(node => node.SceneObject.ActiveSelf);

    /// <summary>The node and all its ancestors.</summary>
    public static IEnumerable<Transform> Upwards(Transform? node)
    {
        for (; node != null; node = node.Parent)
            yield return node;
    }

    public static string PathOf(Component component) => string.Join('/', Upwards(component.Transform).Reverse().Select(node => node.SceneObject.Name));

    /// <summary>The single active component of this type. Reports a problem and returns null unless there is exactly one and it is active.</summary>
    public T? One<T>(Inspection inspection) where T : Component
    {
        T[] found = [.. All<T>()];
        if (found is [var only] && IsActive(only))
            return only;
        inspection.Error($"The game needs one active {typeof(T).Name}; there are {found.Length}, {found.Count(IsActive)} of them active.");
        return null;
    }
}
