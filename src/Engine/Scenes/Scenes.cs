namespace Quarn.Engine;

/// <summary>The loaded scenes. Searches walk kept objects, then the scenes in loading order, depth first: they are for set-up, not for every frame.</summary>
public static class Scenes
{
    private static readonly List<Scene> loaded = [];
    private static readonly Scene kept = new("Kept");
    private static Scene? active;

    /// <summary>Raised when all objects of a scene are awake and none has started.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    /// <summary>Where new root objects live. If it goes, the first scene takes its place.</summary>
    public static Scene Active
    {
        get => active ?? throw new InvalidOperationException("Scenes need a running host.");
        set => active = loaded.Contains(value) ? value : throw new ArgumentException($"Scene \"{value.Name}\" is not loaded.", nameof(value));
    }

    /// <summary>In loading order.</summary>
    public static IReadOnlyList<Scene> All => loaded;

    internal static bool IsRunning => active != null;

    public static SceneOperation Load(string name, SceneLoadMode mode) => throw new NotImplementedException();

    public static EngineOperation Unload(Scene scene) => throw new NotImplementedException();

    /// <summary>Makes a root object survive scene changes.</summary>
    public static void Keep(SceneObject root)
    {
        if (root.Transform.Parent != null)
            throw new InvalidOperationException($"{root.Description} is no root. Keep its root instead.");
        if (root.Scene == kept)
            return;
        root.Transform.LeaveParent();
        kept.AddRoot(root);
    }

    /// <summary>Finds an active object by name or path.</summary>
    public static SceneObject? Find(string nameOrPath)
    {
        foreach (Scene scene in Searched())
        {
            foreach (SceneObject root in scene.Roots)
            {
                if (FindBelow(root, nameOrPath) is { } found)
                    return found;
            }
        }

        return null;
    }

    public static T? FindFirst<T>(bool includeInactive = false) where T : class
    {
        foreach (Scene scene in Searched())
        {
            foreach (SceneObject root in scene.Roots)
            {
                if (root.GetComponentInChildren<T>(includeInactive) is { } found)
                    return found;
            }
        }

        return null;
    }

    /// <summary>Clears the list and fills it.</summary>
    public static void FindAll<T>(List<T> results, bool includeInactive = false) where T : class
    {
        results.Clear();
        using var lease = ListPool<T>.Take(out List<T> found);
        foreach (Scene scene in Searched())
        {
            foreach (SceneObject root in scene.Roots)
            {
                root.GetComponentsInChildren(found, includeInactive);
                results.AddRange(found);
            }
        }
    }

    internal static void ForEachComponent<TState>(Action<Component, TState> action, TState state)
    {
        foreach (Scene scene in Searched())
        {
            foreach (SceneObject root in scene.Roots)
                root.ForEachComponent(action, state);
        }
    }

    /// <summary>Begins with one empty scene, for objects made before the first one has loaded.</summary>
    internal static void Start()
    {
        active = new Scene("");
        loaded.Add(active);
    }

    /// <summary>Destroys every object, kept ones last.</summary>
    internal static void DestroyAll()
    {
        foreach (Scene scene in loaded.ToArray())
            scene.DestroyRoots();
        kept.DestroyRoots();
    }

    // The path may begin at any depth, as a name may.
    private static SceneObject? FindBelow(SceneObject node, ReadOnlySpan<char> path)
    {
        if (!node.ActiveSelf)
            return null;
        int slash = path.IndexOf('/');
        if ((slash < 0 ? path : path[..slash]).SequenceEqual(node.Name))
        {
            if (slash < 0)
                return node;
            if (node.Transform.FindBelow(path[(slash + 1)..]) is { } found && found.Owner.ActiveInHierarchy)
                return found.Owner;
        }

        foreach (Transform child in node.Transform.Children)
        {
            if (FindBelow(child.Owner, path) is { } found)
                return found;
        }

        return null;
    }

    private static IEnumerable<Scene> Searched() => loaded.Prepend(kept);

    [ResetsStatics]
    private static void ResetStatics()
    {
        Loaded = null;
        loaded.Clear();
        kept.Roots.Clear();
        active = null;
    }
}
