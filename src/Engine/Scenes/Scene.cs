namespace Quarn.Engine;

public enum SceneLoadMode { Single, Additive }

/// <summary>One loaded instance, not a name: a restarted level has the name of the old one that still unloads.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>False from the moment the scene's unload is asked for.</summary>
    public bool IsLoaded => throw new NotImplementedException();

    public int RootCount => throw new NotImplementedException();

    public void GetRoots(List<SceneObject> results) => throw new NotImplementedException();
}
