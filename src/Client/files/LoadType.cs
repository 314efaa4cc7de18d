namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Where a file came from.</summary>
public enum LoadType
{
    Undefined = 0,

    /// <summary>Some context has it already.</summary>
    MemoryGlobal = 1,

    /// <summary>The asking context has it already.</summary>
    MemoryLayer = 2,
    Remote = 3,
    Cache = 4,

    /// <summary>The shipped package.</summary>
    StreamingAssets = 5,
    RemoteBackground = 6,
}
