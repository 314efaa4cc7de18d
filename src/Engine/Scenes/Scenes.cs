namespace Quarn.Engine;

/// <summary>The loaded scenes. Searches walk kept objects, then the scenes in loading order, depth first: they are for set-up, not for every frame.</summary>
public static class Scenes
{
    /// <summary>The name of the first scene. Loading it in single mode restarts the game.</summary>
    internal const string FirstScene = "Awake";

    private static readonly List<Scene> LoadedScenes = [];
    private static readonly List<Scene> Leaving = [];
    private static readonly Scene Kept = new("Kept");
    private static Scene? active;

    /// <summary>Raised when all objects of a scene are awake and none has started.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    /// <summary>The scene that gets new root objects. If it is unloaded, the first loaded scene takes its place.</summary>
    public static Scene Active
    {
        get => active ?? throw new InvalidOperationException("Scenes need a running host.");
        set => active = LoadedScenes.Contains(value) ? value : throw new ArgumentException($"Scene \"{value.Name}\" is not loaded.", nameof(value));
    }

    /// <summary>In loading order.</summary>
    public static IReadOnlyList<Scene> All => LoadedScenes;

    internal static bool IsRunning => active != null;

    /// <summary>Finds the file of a scene by the scene's bare name.</summary>
    internal static Func<string, SceneSource?> FindSource { get; set; } = AssetBundle.FindScene;

    public static SceneOperation Load(string name, SceneLoadMode mode)
    {
        var loading = new SceneLoading(name, mode, FindSource(name));
        SceneQueue.Add(loading.Advance);
        return loading.Operation;
    }

    /// <summary>The roots of a scene's file as templates: nothing wakes, and no search finds them. For tools that look into it.</summary>
    public static IReadOnlyList<SceneObject> Read(string name) => FindSource(name) is { } source
        ? ObjectFile.Read(source.ReadText(), source.FileName, source.Assets)
        : throw new ArgumentException($"There is no scene \"{name}\".", nameof(name));

    /// <summary>Unloads a scene. It is gone for searches at once; its objects are destroyed when its turn comes.</summary>
    public static EngineOperation Unload(Scene scene)
    {
        if (LoadedScenes.Remove(scene))
            Leaving.Add(scene);
        scene.IsLoaded = false;
        if (active == scene && LoadedScenes.Count > 0)
            active = LoadedScenes[0];
        else if (active == scene)
            OpenEmpty();

        var operation = new EngineOperation();
        SceneQueue.Add(() =>
        {
            scene.DestroyRoots();
            Leaving.Remove(scene);
            operation.Finish();
            return true;
        });
        return operation;
    }

    /// <summary>Makes a root object survive scene changes.</summary>
    public static void Keep(SceneObject root)
    {
        if (root.Transform.Parent != null)
            throw new InvalidOperationException($"{root.Description} is no root. Keep its root instead.");
        if (root.Scene == Kept)
            return;
        root.Transform.LeaveParent();
        Kept.AddRoot(root);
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

    /// <summary>Clears the list and fills it with all components of the type.</summary>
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
        foreach (Scene scene in Searched().Concat(Leaving))
        {
            foreach (SceneObject root in scene.Roots)
                root.ForEachComponent(action, state);
        }
    }

    /// <summary>Begins with one empty scene, for objects made before the first one has loaded.</summary>
    internal static void Start() => OpenEmpty();

    /// <summary>Builds and wakes a scene whose file was read.</summary>
    internal static Scene Open(string name, SceneLoadMode mode, ObjectFile file)
    {
        bool isRestart = mode == SceneLoadMode.Single && name == FirstScene;
        if (mode == SceneLoadMode.Single)
            DestroyAll(withKept: isRestart);
        if (isRestart)
            EngineSession.Current!.ResetGame();

        var scene = new Scene(name);
        LoadedScenes.Add(scene);
        if (mode == SceneLoadMode.Single)
            active = scene;
        List<SceneObject> roots = file.Build();
        file.Fill();
        scene.Wake(roots);
        foreach (Action<Scene, SceneLoadMode> handler in Loaded?.GetInvocationList() ?? [])
        {
            try
            {
                handler(scene, mode);
            }
            catch (Exception exception)
            {
                EngineConsole.Exception(exception);
            }
        }

        return scene;
    }

    internal static void DestroyAll(bool withKept)
    {
        // What an OnDestroy makes lands here.
        var last = new Scene("") { IsClosing = true };
        active = last;
        Scene[] scenes = [.. LoadedScenes, .. Leaving];
        foreach (Scene scene in scenes)
            scene.IsLoaded = false;
        foreach (Scene scene in scenes)
            scene.DestroyRoots();
        if (withKept)
        {
            Kept.DestroyRoots();
            Kept.IsClosing = false;
        }

        last.DestroyRoots();
        LoadedScenes.Clear();
        Leaving.Clear();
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

    private static IEnumerable<Scene> Searched() => LoadedScenes.Prepend(Kept);

    private static void OpenEmpty()
    {
        active = new Scene("");
        LoadedScenes.Add(active);
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Loaded = null;
        FindSource = AssetBundle.FindScene;
        LoadedScenes.Clear();
        Leaving.Clear();
        Kept.Roots.Clear();
        active = null;
    }
}
