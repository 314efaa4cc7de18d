namespace Quarn.Engine;

/// <summary>What ships inside the program's own bundle. Paths have no extension, and a missing one is normal.</summary>
public static class Resources
{
    public static T? Load<T>(string path) where T : EngineObject => throw new NotImplementedException();

    public static string? LoadText(string path) => throw new NotImplementedException();

    /// <summary>In ordinal order of the paths.</summary>
    public static IReadOnlyList<T> LoadAll<T>() where T : EngineObject => throw new NotImplementedException();

    /// <summary>Paths of the templates with such a component on their root, the exact type first, then subclasses. Loads nothing.</summary>
    public static IReadOnlyList<string> FindTemplates(Type rootComponent) => throw new NotImplementedException();

    public static EngineOperation UnloadUnused() => throw new NotImplementedException();
}
