using System.Text;

namespace Quarn.Engine;

/// <summary>Loads the assets of the built-in bundle. Paths have no extension, and a missing asset is no error.</summary>
public static class Resources
{
    /// <summary>The file name of the built-in bundle, in the content folder.</summary>
    internal const string FileName = "resources" + AssetBundle.Extension;

    /// <summary>The built-in bundle; null while no host is running.</summary>
    internal static AssetBundle? BuiltIn { get; private set; }

    /// <summary>Whether this folder holds the built-in bundle without damage. A game has no first scene otherwise.</summary>
    public static bool AreIntactIn(string contentFolder) => AssetBundle.Read(Path.Combine(contentFolder, FileName)) != null;

    public static T? Load<T>(string path) where T : EngineObject
    {
        foreach (var file in BuiltIn?.Files ?? [])
            if (file.Path == path && file.Get(typeof(T)) is T asset)
                return asset;
        return null;
    }

    public static string? LoadText(string path) => Load<TextAsset>(path)?.Text;

    /// <summary>Loads all assets of the type, in ordinal order of their paths.</summary>
    public static IReadOnlyList<T> LoadAll<T>() where T : EngineObject => BuiltIn?.LoadAll<T>() ?? [];

    /// <summary>Paths of the templates with such a component on their root, the exact type first, then subclasses. Loads nothing.</summary>
    public static IReadOnlyList<string> FindTemplates(Type rootComponent)
    {
        var files = BuiltIn?.Files ?? [];
        var exact = files.Where(file => file.RootComponents.Contains(rootComponent));
        var derived = files.Where(file => file.RootComponents.Any(rootComponent.IsAssignableFrom));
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

    /// <param name="contentFolder">Where the built-in bundle lies; null for a host without content.</param>
    /// <param name="texts">By their paths; they replace the built-in ones.</param>
    internal static void Start(string? contentFolder, IReadOnlyDictionary<string, string>? texts)
    {
        var entries = new List<BundleEntry>(FontFace.Files);
        if (contentFolder != null)
            entries.AddRange(AssetBundle.Read(Path.Combine(contentFolder, FileName)) ?? []);
        foreach (var (path, text) in texts ?? new Dictionary<string, string>())
        {
            entries.RemoveAll(entry => entry.Path == path);
            entries.Add(new BundleEntry(path + ".txt", Encoding.UTF8.GetBytes(text)));
        }
        BuiltIn = new AssetBundle(FileName, entries.OrderBy(entry => entry.Path, StringComparer.Ordinal));
    }

    [ResetsStatics]
    private static void ResetStatics() => BuiltIn = null;
}
