using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// A node of a scene with its components. Objects outside any scene are templates: nothing in them runs and no search finds them.
/// Without a running host there is no scene, so everything made then is a template.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private readonly Transform transform;
    private Scene? scene;
    private bool activeSelf = true;
    private bool activeInHierarchy;
    private int layer;
    private string tag = "";

    /// <summary>Without a parent, the object becomes a root of the active scene.</summary>
    public SceneObject(string name, Transform? parent = null) : this(new Transform(), name) => Place(parent);

    private SceneObject(Transform transform, string name)
    {
        Name = name;
        this.transform = transform;
        transform.Attach(this);
        components.Add(transform);
    }

    public Transform Transform
    {
        get
        {
            ThrowIfDestroyed();
            return transform;
        }
    }

    public Scene Scene
    {
        get
        {
            ThrowIfDestroyed();
            return scene ?? throw new InvalidOperationException($"{Description} is a template and belongs to no scene.");
        }
    }

    public bool ActiveSelf
    {
        get
        {
            ThrowIfDestroyed();
            return activeSelf;
        }
    }

    /// <summary>Always false in templates.</summary>
    public bool ActiveInHierarchy
    {
        get
        {
            ThrowIfDestroyed();
            return activeInHierarchy;
        }
    }

    public int Layer
    {
        get
        {
            ThrowIfDestroyed();
            return layer;
        }

        set
        {
            ThrowIfDestroyed();
            layer = value is >= 0 and < 32 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, $"{Description}: layers are 0 to 31.");
        }
    }

    public string Tag
    {
        get
        {
            ThrowIfDestroyed();
            return tag;
        }

        set
        {
            ThrowIfDestroyed();
            tag = value ?? "";
        }
    }

    internal bool IsTemplate => scene == null;

    /// <summary>The components; do not modify. A list, because enumerating an interface allocates.</summary>
    internal List<Component> Components => components;

    internal string Path => transform.PathParent is { } parent ? $"{parent.Owner.Path}/{Name}" : Name;

    internal override string Description => Path;

    public static SceneObject Create<TTransform>(string name, Transform? parent = null) where TTransform : Transform, new()
    {
        var created = new SceneObject(new TTransform(), name);
        created.Place(parent);
        return created;
    }

    public void SetActive(bool active)
    {
        ThrowIfDestroyed();
        if (activeSelf == active)
            return;
        activeSelf = active;
        SyncActive();
        transform.ParentNode?.ChildrenChanged();
    }

    /// <param name="beforeAwake">Fills the component before its Awake, which runs inside this call on an active object.</param>
    public T AddComponent<T>(Action<T>? beforeAwake = null) where T : Component, new()
    {
        var component = new T();
        Adopt(component);
        beforeAwake?.Invoke(component);
        WakeUp(component);
        return component;
    }

    public Component AddComponent(Type type)
    {
        Component component = CreateComponent(type);
        Adopt(component);
        WakeUp(component);
        return component;
    }

    /// <summary>Looks on this object only, in adding order; bases and interfaces match.</summary>
    public T? GetComponent<T>() where T : class
    {
        ThrowIfDestroyed();
        foreach (Component component in components)
        {
            if (component is T found)
                return found;
        }

        return null;
    }

    public Component? GetComponent(Type type)
    {
        ThrowIfDestroyed();
        foreach (Component component in components)
        {
            if (type.IsInstanceOfType(component))
                return component;
        }

        return null;
    }

    public Component? GetComponent(string shortTypeName)
    {
        ThrowIfDestroyed();
        foreach (Component component in components)
        {
            for (Type? type = component.GetType(); type != typeof(EngineObject); type = type.BaseType!)
            {
                if (type.Name == shortTypeName)
                    return component;
            }
        }

        return null;
    }

    /// <summary>Looks on this object first, then upwards.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (Transform? node = Transform; node != null; node = node.ParentNode)
        {
            if (node.Owner.GetComponent<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Clears the list and fills it with this object's own components, in adding order.</summary>
    public void GetComponents(List<Component> results)
    {
        ThrowIfDestroyed();
        results.Clear();
        results.AddRange(components);
    }

    /// <summary>Looks on this object first, then downwards, depth first.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        ThrowIfDestroyed();
        return includeInactive || CountsAsActive ? FindBelow<T>(includeInactive) : null;
    }

    /// <summary>Clears the list and fills it with this object's components and those below it, depth first.</summary>
    public void GetComponentsInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        ThrowIfDestroyed();
        results.Clear();
        if (includeInactive || CountsAsActive)
            CollectBelow(results, includeInactive);
    }

    /// <summary>Makes an object that stays a template until it is placed.</summary>
    internal static SceneObject CreateTemplate(string name, Transform transform) => new(transform, name);

    internal static Component CreateComponent(Type type)
    {
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
            throw new ArgumentException($"{type} is no component that can be made.", nameof(type));
        return (Component)Activator.CreateInstance(type)!;
    }

    /// <summary>Adds a component that is made but not yet awake.</summary>
    internal void Adopt(Component component)
    {
        ThrowIfDestroyed();
        if (component is Transform)
            throw new InvalidOperationException($"{Description} has its transform already. Use SceneObject.Create for another kind.");
        component.Attach(this);
        components.Add(component);
    }

    internal void Forget(Component component) => components.Remove(component);

    /// <summary>Puts a template into the scene, below the parent or as a root of the active scene, and wakes it.</summary>
    internal void Place(Transform? parent)
    {
        if (parent != null)
            transform.JoinParent(parent);
        else if (Scenes.IsRunning)
            Scenes.Active.AddRoot(this);
        SyncActive();
    }

    /// <summary>Like <see cref="Place"/>, with a world position and rotation that are set before anything wakes.</summary>
    internal void PlaceAt(Transform? parent, Vector3 position, Quaternion rotation)
    {
        if (parent != null)
            transform.JoinParent(parent);
        transform.Position = position;
        transform.Rotation = rotation;
        if (parent == null && Scenes.IsRunning)
            Scenes.Active.AddRoot(this);
        SyncActive();
    }

    /// <summary>Sets activity, layer and tag. Only for an object that is still a template.</summary>
    internal void SetSwitches(bool active, int layer, string tag)
    {
        activeSelf = active;
        Layer = layer;
        Tag = tag;
    }

    /// <summary>Takes over a new scene, for the whole subtree. Callbacks wait for <see cref="SyncActive"/>.</summary>
    internal void SetScene(Scene? value)
    {
        if (scene == value)
            return;
        scene = value;
        foreach (Transform child in transform.Children)
            child.Owner.SetScene(value);
    }

    /// <summary>Carries a change of activity down the hierarchy: first all flags, then all Awake, then OnEnable or OnDisable.</summary>
    internal void SyncActive()
    {
        using var lease = ListPool<Component>.Take(out List<Component> changed);
        UpdateActive(changed);
        WakeUp(changed);
    }

    /// <summary>Collects the components whose object has changed its activity, parents before children.</summary>
    internal void UpdateActive(List<Component> changed)
    {
        bool active = activeSelf && !IsEnding && scene != null && (transform.ParentNode?.Owner.activeInHierarchy ?? true);
        if (active == activeInHierarchy || (active && scene!.IsClosing))
            return;
        activeInHierarchy = active;
        changed.AddRange(components);
        foreach (Transform child in transform.Children)
            child.Owner.UpdateActive(changed);
    }

    internal static void WakeUp(List<Component> components)
    {
        foreach (Component component in components)
        {
            if (component.Exists())
                component.WakeUp();
        }

        foreach (Component component in components)
        {
            if (component.Exists())
                component.SyncEnabled();
        }
    }

    internal void ForEachComponent<TState>(Action<Component, TState> action, TState state)
    {
        foreach (Component component in components)
            action(component, state);
        foreach (Transform child in transform.Children)
            child.Owner.ForEachComponent(action, state);
    }

    internal override void DestroySelf()
    {
        if (IsEnding)
            return;
        IsEnding = true;
        SyncActive();
        Finish();
    }

    // In a template, activity counts as it would in a scene.
    private bool CountsAsActive => scene == null ? activeSelf : activeInHierarchy;

    private static void WakeUp(Component component)
    {
        component.WakeUp();
        if (component.Exists())
            component.SyncEnabled();
    }

    private void Finish()
    {
        IsEnding = true;

        // OnDestroy may add and remove components and children, so each step looks again. The transform goes last.
        for (int i = 1; i < components.Count;)
        {
            Component component = components[i];
            if (component.IsEnding)
                i++;
            else
                component.Finish();
        }

        for (int i = 0; i < transform.Children.Count;)
        {
            SceneObject child = transform.Children[i].Owner;
            if (child.IsEnding)
                i++;
            else
                child.Finish();
        }

        transform.LeaveParent();
        transform.Finish();
        MarkDestroyed();
    }

    private T? FindBelow<T>(bool includeInactive) where T : class
    {
        if (GetComponent<T>() is { } own)
            return own;
        foreach (Transform child in transform.Children)
        {
            if ((includeInactive || child.Owner.activeSelf) && child.Owner.FindBelow<T>(includeInactive) is { } found)
                return found;
        }

        return null;
    }

    private void CollectBelow<T>(List<T> results, bool includeInactive) where T : class
    {
        foreach (Component component in components)
        {
            if (component is T found)
                results.Add(found);
        }

        foreach (Transform child in transform.Children)
        {
            if (includeInactive || child.Owner.activeSelf)
                child.Owner.CollectBelow(results, includeInactive);
        }
    }
}
