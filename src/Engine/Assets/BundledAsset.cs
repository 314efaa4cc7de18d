namespace Quarn.Engine;

/// <summary>One file of a bundle, and the asset that was made from it.</summary>
internal sealed class BundledAsset(AssetBundle bundle, BundleEntry entry)
{
    private readonly IAssetLoader loader = AssetLoaders.For(entry.Name);
    private EngineObject? asset;
    private bool isUseless;

    /// <summary>With folder and extension.</summary>
    public string Name => entry.Name;

    /// <summary>With its folder, without extension.</summary>
    public string Path { get; } = entry.Name[..^System.IO.Path.GetExtension(entry.Name).Length];

    public string BareName { get; } = System.IO.Path.GetFileNameWithoutExtension(entry.Name);

    public byte[] Content => entry.Content;

    public bool IsScene => Name.EndsWith(AssetLoaders.SceneExtension, StringComparison.OrdinalIgnoreCase);

    public bool IsLoaded => asset.Exists();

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

    /// <summary>May run in the background. Answers an exception in place of throwing it.</summary>
    public object Prepare()
    {
        try
        {
            return loader.Prepare(new MemoryStream(Content, writable: false), Name);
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

    /// <summary>Lets go of the asset, so that it lives on only if somebody else holds it. <see cref="TakeBack"/> follows.</summary>
    public WeakReference<EngineObject>? LetGo()
    {
        var held = asset == null ? null : new WeakReference<EngineObject>(asset);
        asset = null;
        return held;
    }

    public void TakeBack(WeakReference<EngineObject> held) => held.TryGetTarget(out asset);

    private void Refuse(Exception failure)
    {
        isUseless = true;
        EngineConsole.Warn($"'{Name}' in {bundle.Name} cannot be read: {failure.Message}");
    }
}
