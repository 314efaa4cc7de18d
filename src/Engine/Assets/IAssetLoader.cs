namespace Quarn.Engine;

/// <summary>Reads one kind of file, known by its extension.</summary>
public interface IAssetLoader
{
    /// <summary>What <see cref="Finish"/> makes, or a base of it. Searches by type skip files that cannot match, without loading them.</summary>
    Type AssetType => typeof(EngineObject);

    /// <summary>Runs in the background and must not touch engine objects.</summary>
    object Prepare(Stream file, string name);

    /// <summary>Runs on the main thread. None for a file of no use, after an error line that tells why.</summary>
    EngineObject? Finish(object prepared);
}

/// <summary>A loader of files that refer to other assets, also in a circle: the asset can be found before its references are read.</summary>
internal interface ILinkedAssetLoader : IAssetLoader
{
    /// <summary>Follows <see cref="IAssetLoader.Finish"/>.</summary>
    void Link(object prepared, EngineObject asset, AssetFinder assets);
}
