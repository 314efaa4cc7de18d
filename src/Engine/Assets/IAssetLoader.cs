namespace Quarn.Engine;

/// <summary>Reads one kind of file, known by its extension.</summary>
public interface IAssetLoader
{
    /// <summary>Runs in the background and must not touch engine objects.</summary>
    object Prepare(Stream file, string name);

    /// <summary>Runs on the main thread.</summary>
    EngineObject Finish(object prepared);
}
