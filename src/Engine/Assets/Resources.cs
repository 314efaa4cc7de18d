using System.Text;

namespace Quarn.Engine;

/// <summary>What ships inside the program's own bundle. Paths have no extension, and a missing one is normal.</summary>
public static class Resources
{
    /// <summary>In the content folder.</summary>
    internal const string FileName = "resources" + AssetBundle.Extension;

    /// <summary>None while no host lives.</summary>
    internal static AssetBundle? BuiltIn { get; private set; }

    public static T? Load<T>(string path) where T : EngineObject
    {
        foreach (var file in BuiltIn?.Files ?? [])
            if (file.Path == path && file.Get(typeof(T)) is T asset)
                return asset;
        return null;
    }

    public static string? LoadText(string path) => Load<TextAsset>(path)?.Text;

    /// <summary>In ordinal order of the paths.</summary>
    public static IReadOnlyList<T> LoadAll<T>() where T : EngineObject => BuiltIn?.LoadAll<T>() ?? [];

    /// <summary>Paths of the templates with such a component on their root, the exact type first, then subclasses. Loads nothing.</summary>
    public static IReadOnlyList<string> FindTemplates(Type rootComponent)
    {
        var templates = (BuiltIn?.Files ?? []).Where(file => file.IsTemplate).ToArray();
        var exact = templates.Where(file => file.RootComponents.Contains(rootComponent));
        var derived = templates.Where(file => file.RootComponents.Any(rootComponent.IsAssignableFrom));
        return exact.Concat(derived).Distinct().Select(file => file.Path).ToArray();
    }

    /// <summary>Frees assets that nothing refers to any more; they load anew when they are wanted.</summary>
    public static EngineOperation UnloadUnused()
    {
        var operation = new EngineOperation();
        Background.End(() =>
        {
            AssetBundle.UnloadUnused();
            operation.Finish();
        });
        return operation;
    }

    /// <param name="contentFolder">Where the built-in bundle lies; none for a host without content.</param>
    /// <param name="texts">By their paths; they replace the built-in ones.</param>
    internal static void Start(string? contentFolder, IReadOnlyDictionary<string, string>? texts)
    {
        var entries = contentFolder == null ? [] : AssetBundle.Read(Path.Combine(contentFolder, FileName)) ?? [];
        var given = (texts ?? new Dictionary<string, string>()).Select(text => new BundleEntry(text.Key + ".txt", Encoding.UTF8.GetBytes(text.Value)));
        BuiltIn = new AssetBundle(FileName, entries.Where(entry => ).Concat(given).OrderBy(entry => Path.ChangeExtension(entry.Name, null), StringComparer.Ordinal));
    }

    [ResetsStatics]
    private static void ResetStatics() => BuiltIn = null;
}
