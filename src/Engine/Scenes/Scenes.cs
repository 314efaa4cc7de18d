namespace Quarn.Engine;

public static class Scenes
{
    /// <summary>Raised when all objects of a scene are awake and none has started.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    public static Scene Active { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>In loading order.</summary>
    public static IReadOnlyList<Scene> All => throw new NotImplementedException();

    public static SceneOperation Load(string name, SceneLoadMode mode) => throw new NotImplementedException();

    public static EngineOperation Unload(Scene scene) => throw new NotImplementedException();

    /// <summary>Makes a root object survive scene changes.</summary>
    public static void Keep(SceneObject root) => throw new NotImplementedException();

    /// <summary>Finds an active object by name or path.</summary>
    public static SceneObject? Find(string nameOrPath) => throw new NotImplementedException();

    public static T? FindFirst<T>(bool includeInactive = false) where T : class => throw new NotImplementedException();

    public static void FindAll<T>(List<T> results, bool includeInactive = false) where T : class => throw new NotImplementedException();
}
