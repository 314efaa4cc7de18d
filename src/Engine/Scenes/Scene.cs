namespace Quarn.Engine;

public enum SceneLoadMode { Single, Additive }

/// <summary>A loaded instance of a scene. Its name is not unique: a restarted level has the name of the old one that still unloads.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>False from the moment the scene's unload is asked for.</summary>
    public bool IsLoaded { get; internal set; } = true;

    public int RootCount => Roots.Count;

    internal SceneLook Look { get; } = new();

    internal List<SceneObject> Roots { get; } = [];

    /// <summary>Its objects are being destroyed or gone. What they make in their OnDestroy never wakes, and goes with them.</summary>
    internal bool IsClosing { get; set; }

    /// <summary>Clears the list and fills it with the scene's root objects.</summary>
    public void GetRoots(List<SceneObject> results)
    {
        results.Clear();
        results.AddRange(Roots);
    }

    internal void AddRoot(SceneObject root)
    {
        Roots.Add(root);
        root.SetScene(this);
    }

    /// <summary>Adds templates as roots and wakes them; all are in the scene before the first Awake.</summary>
    internal void Wake(List<SceneObject> roots)
    {
        foreach (SceneObject root in roots)
            AddRoot(root);
        using var lease = ListPool<Component>.Take(out List<Component> woken);
        foreach (SceneObject root in roots)
            root.UpdateActive(woken);
        SceneObject.WakeUp(woken);
    }

    internal void DestroyRoots()
    {
        IsClosing = true;
        for (int i = 0; i < Roots.Count;)
        {
            SceneObject root = Roots[i];
            if (root.IsEnding)
                i++;
            else
                EngineObject.DestroyNow(root);
        }
    }
}
