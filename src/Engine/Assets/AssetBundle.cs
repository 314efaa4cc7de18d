namespace Quarn.Engine;

/// <summary>A packed file of assets and scenes. Opening a missing or damaged one returns null and logs a warning; it never throws.</summary>
public sealed class AssetBundle : EngineObject
{
    /// <summary>Eight characters with its dot: file names are cut by this length.</summary>
    public const string Extension = ".qbundle";

    public const string FormatVersion = "qb0001";

    public const string TemplateExtension = AssetLoaders.TemplateExtension;

    // The newest last.
    private static readonly List<AssetBundle> OpenBundles = [];

    private readonly BundledAsset[] assets;
    private readonly BundleEntry[] scenes;

    internal AssetBundle(string name, IEnumerable<BundleEntry> entries)
    {
        Name = name;
        var files = entries.ToLookup(entry => entry.Name.EndsWith(AssetLoaders.SceneExtension, StringComparison.OrdinalIgnoreCase));
        assets = files[false].Select(entry => new BundledAsset(this, entry)).ToArray();
        scenes = files[true].ToArray();
        MemorySize = files.SelectMany(entries => entries).Sum(entry => (long)entry.Content.Length);
        AssetNames = Array.ConvertAll(assets, asset => asset.Name);
        ScenePaths = Array.ConvertAll(scenes, scene => scene.Name);
    }

    public IReadOnlyList<string> AssetNames { get; }

    public IReadOnlyList<string> ScenePaths { get; }

    /// <summary>The first asset.</summary>
    public EngineObject? MainAsset => Files.FirstOrDefault()?.Get(typeof(EngineObject));

    public override long MemorySize { get; }

    internal IReadOnlyList<BundledAsset> Files
    {
        get
        {
            ThrowIfDestroyed();
            return assets;
        }
    }

    public static AssetBundle? Open(string path) => Enter(path, Read(path));

    public static AssetBundle? Open(byte[] file) => Enter("a bundle in memory", Read("a bundle in memory", () => file));

    /// <summary>Whether a file is a bundle without damage, which <see cref="Open(byte[])"/> would take.</summary>
    public static bool IsIntact(byte[] file)
    {
        try
        {
            BundleFile.Open(file).Dispose();
            return true;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Opens a bundle in the background. Of the waiting bundles, the one with the highest priority is read next.</summary>
    public static BundleRequest OpenAsync(string path, int priority = 0)
    {
        var request = new BundleRequest();
        BundleQueue.Add(priority, () =>
        {
            var entries = Read(path);
            Background.End(() =>
            {
                request.Bundle = Enter(path, entries);
                request.Finish(request.Bundle == null ? $"'{path}' is missing or damaged." : null);
            });
        });
        return request;
    }

    public static void AddLoader(string extension, IAssetLoader loader) => AssetLoaders.Add(extension, loader);

    /// <summary>Loads an asset by its full name, or by its name without folder and extension; the first match wins. Null if there is none.</summary>
    public T? Load<T>(string name) where T : EngineObject
    {
        foreach (var file in Files)
            if (file.IsCalled(name) && file.Get(typeof(T)) is T asset)
                return asset;
        return null;
    }

    public IReadOnlyList<T> LoadAll<T>() where T : EngineObject
    {
        var found = new List<T>();
        foreach (var file in Files)
            if (file.Get(typeof(T)) is T asset)
                found.Add(asset);
        return found;
    }

    public AssetRequest LoadAsync<T>(string name) where T : EngineObject
    {
        var request = new AssetRequest();
        var file = Files.FirstOrDefault(file => file.IsCalled(name) && file.MayBe(typeof(T)));
        Background.Start(() =>
        {
            object? prepared = file is { IsLoaded: false } ? file.Prepare() : null;
            Background.End(() =>
            {
                if (!this.Exists())
                {
                    request.Finish($"{Name} was unloaded before '{name}' was there.");
                    return;
                }

                if (prepared != null)
                    file!.Finish(prepared);
                request.Asset = Load<T>(name);
                request.Finish(request.Asset == null ? $"{Name} has no {typeof(T).Name} '{name}'." : null);
            });
        });
        return request;
    }

    /// <summary>Closes the bundle. With <paramref name="withObjects"/> it also destroys everything loaded from it, even what is still in use.</summary>
    public void Unload(bool withObjects)
    {
        ThrowIfDestroyed();
        if (withObjects)
            foreach (var file in assets)
                file.Destroy();
        DestroyNow(this);
    }

    internal override void DestroySelf()
    {
        OpenBundles.Remove(this);
        base.DestroySelf();
    }

    /// <summary>Finds a scene by its bare name: a built-in one, or that of the bundle opened last.</summary>
    internal static SceneSource? FindScene(string name) =>
        Resources.BuiltIn?.SceneCalled(name) ?? Enumerable.Reverse(OpenBundles).Select(bundle => bundle.SceneCalled(name)).FirstOrDefault(scene => scene != null);

    /// <summary>Resolves a reference in a file of this bundle: to an asset of the same bundle, or to a built-in one.</summary>
    internal EngineObject? FindReferenced(string name, Type type) =>
        Find(name, type) ?? (Resources.BuiltIn == this ? null : Resources.BuiltIn?.Find(name, type));

    /// <summary>Closes every bundle and destroys every asset. What is built in loads anew.</summary>
    internal static void UnloadAll()
    {
        foreach (var bundle in OpenBundles.ToArray())
            bundle.Unload(withObjects: true);
        foreach (var file in Resources.BuiltIn?.assets ?? [])
            file.Destroy();
    }

    /// <summary>Unloads the assets that nothing else references.</summary>
    internal static void UnloadUnused()
    {
        var files = OpenBundles.Append(Resources.BuiltIn).SelectMany(bundle => bundle?.assets ?? []).Where(file => file.IsLoaded).ToArray();
        var held = Array.ConvertAll(files, file => file.LetGo());
        GC.Collect();
        for (int i = 0; i < files.Length; i++)
            files[i].TakeBack(held[i]);
    }

    private static AssetBundle? Enter(string path, BundleEntry[]? entries)
    {
        if (entries == null)
            return null;
        var bundle = new AssetBundle(Path.GetFileName(path), entries);
        OpenBundles.Add(bundle);
        return bundle;
    }

    internal static BundleEntry[]? Read(string path) => Read(path, () => DiskFile.Read(path));

    private static BundleEntry[]? Read(string name, Func<byte[]> file)
    {
        try
        {
            return BundleFile.Read(file());
        }
        catch (Exception failure)
        {
            // Bundles are downloaded: whatever is wrong with one, the game goes on without it.
            EngineConsole.Warn($"Asset bundle '{name}' cannot be opened. {failure.Message}");
            return null;
        }
    }

    private EngineObject? Find(string name, Type type)
    {
        // A sprite of an atlas: "icons.atlas#coin".
        if (type == typeof(Sprite) && name.IndexOf('#') is > 0 and var end)
            return (Find(name[..end], typeof(SpriteAtlas)) as SpriteAtlas)?.Find(name[(end + 1)..]);
        return Array.Find(assets, file => file.Name == name)?.Get(type);
    }

    private SceneSource? SceneCalled(string name)
    {
        int index = Array.FindIndex(scenes, scene => scene.BareName == name);
        return index < 0 ? null : new SceneSource(scenes[index].Name, scenes[index].ReadText, FindReferenced);
    }

    [ResetsStatics]
    private static void ResetStatics() => OpenBundles.Clear();
}
