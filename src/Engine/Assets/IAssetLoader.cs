namespace Quarn.Engine;

/// <summary>Reads one kind of file, known by its extension.</summary>
public interface IAssetLoader
{
    /// <summary>The type that <see cref="Finish"/> returns, or a base of it. Searches by type skip files that cannot match, without loading them.</summary>
    Type AssetType => typeof(EngineObject);

    /// <summary>Parses the file. Runs in the background and must not touch engine objects.</summary>
    object Prepare(Stream file, string name);

    /// <summary>Creates the asset, on the main thread. For an unusable file it logs an error that tells why, and returns null.</summary>
    EngineObject? Finish(object prepared);
}

/// <summary>A loader of files that refer to other assets, even in a cycle: the asset can be found before its references are resolved.</summary>
internal interface ILinkedAssetLoader : IAssetLoader
{
    /// <summary>Resolves the asset's references. Called after <see cref="IAssetLoader.Finish"/>.</summary>
    void Link(object prepared, EngineObject asset, AssetFinder assets);
}
