namespace Quarn.Engine;

/// <summary>A packed file of assets and scenes. A missing or damaged one gives none and a warning, never an exception.</summary>
public sealed class AssetBundle : EngineObject
{
    /// <summary>Eight characters with its dot: file names are cut by this length.</summary>
    public const string Extension = ".qbundle";

    public const string FormatVersion = "qb0001";

    internal AssetBundle() { }

    public IReadOnlyList<string> AssetNames => throw new NotImplementedException();

    public IReadOnlyList<string> ScenePaths => throw new NotImplementedException();

    /// <summary>The first asset.</summary>
    public EngineObject? MainAsset => throw new NotImplementedException();

    public static AssetBundle? Open(string path) => throw new NotImplementedException();

    public static AssetBundle? Open(byte[] file) => throw new NotImplementedException();

    public static BundleRequest OpenAsync(string path, int priority = 0) => throw new NotImplementedException();

    public static void AddLoader(string extension, IAssetLoader loader) => throw new NotImplementedException();

    /// <summary>Takes full names and bare ones, of which the first that fits counts.</summary>
    public T? Load<T>(string name) where T : EngineObject => throw new NotImplementedException();

    public IReadOnlyList<T> LoadAll<T>() where T : EngineObject => throw new NotImplementedException();

    public AssetRequest LoadAsync<T>(string name) where T : EngineObject => throw new NotImplementedException();

    /// <summary>With objects, everything loaded from the bundle is destroyed, also while somebody shows it.</summary>
    public void Unload(bool withObjects) => throw new NotImplementedException();
}
