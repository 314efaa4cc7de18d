namespace Quarn.Engine;

/// <summary>One file of a bundle, and the asset that was made from it.</summary>
internal sealed class BundledAsset(AssetBundle bundle, BundleEntry entry)
{
    private readonly IAssetLoader loader = AssetLoaders.For(entry.Name);
    private EngineObject? asset;
    private bool isUseless;
    private Type[]? rootComponents;

    public string Name => entry.Name;

    public string Path { get; } = entry.Path;

    public string BareName { get; } = entry.BareName;

    public bool IsLoaded => asset.Exists();

    /// <summary>The component types on the root of a template; empty for other files. Loads nothing.</summary>
    public IReadOnlyList<Type> RootComponents => rootComponents ??= FindRootComponents();

    /// <summary>Whether the name matches this file. It may lack the extension, or the folder as well.</summary>
    public bool IsCalled(string name) => name == Name || name == Path || name == BareName;

    /// <summary>Whether the file may hold such an asset, as far as one can tell without loading it.</summary>
    public bool MayBe(Type type)
    {
        if (typeof(Component).IsAssignableFrom(type))
            type = typeof(SceneObject);
        return type.IsAssignableFrom(loader.AssetType) || loader.AssetType.IsAssignableFrom(type);
    }

    /// <summary>Loads the asset if it isn't there. A component is looked for on the root of a template.</summary>
    public EngineObject? Get(Type type)
    {
        if (!MayBe(type))
            return null;
        if (!IsLoaded && !isUseless)
            Finish(Prepare());
        return As(type);
    }

    public EngineObject? As(Type type)
    {
        if (!asset.Exists())
            return null;
        return type.IsInstanceOfType(asset) ? asset : (asset as SceneObject)?.GetComponent(type);
    }

    /// <summary>Parses the file; may run in the background. Returns an exception instead of throwing it.</summary>
    public object Prepare()
    {
        try
        {
            return loader.Prepare(new MemoryStream(entry.Content, writable: false), Name);
        }
        catch (Exception failure)
        {
            return failure;
        }
    }

    public void Finish(object prepared)
    {
        // Somebody else was faster while this was prepared in the background.
        if (IsLoaded)
            return;
        if (prepared is Exception damage)
        {
            Refuse(damage);
            return;
        }

        try
        {
            asset = loader.Finish(prepared);
            isUseless = asset == null;
            if (asset == null)
                return;

            asset.FileName = Name;
            if (asset.Name.Length == 0)
                asset.Name = BareName;
            (loader as ILinkedAssetLoader)?.Link(prepared, asset, bundle.FindReferenced);
        }
        catch (Exception failure)
        {
            Refuse(failure);
        }
    }

    public void Destroy()
    {
        EngineObject.DestroyNow(asset);
        asset = null;
    }

    /// <summary>
    /// Swaps the reference to a loaded asset for a weak one, so that it survives only if something else holds it. <see cref="TakeBack"/> follows.
    /// </summary>
    public WeakReference<EngineObject> LetGo()
    {
        var held = new WeakReference<EngineObject>(asset!);
        asset = null;
        return held;
    }

    public void TakeBack(WeakReference<EngineObject> held) => held.TryGetTarget(out asset);

    private Type[] FindRootComponents()
    {
        if (!Name.EndsWith(AssetLoaders.TemplateExtension, StringComparison.OrdinalIgnoreCase))
            return [];
        return ObjectFile.RootComponents(entry.ReadText()).Select(TypeRegistry.Find).OfType<Type>().ToArray();
    }

    private void Refuse(Exception failure)
    {
        isUseless = true;
        EngineConsole.Warn($"'{Name}' in {bundle.Name} cannot be read: {failure.Message}");
    }
}
