namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>What the files managers of all contexts share: the files in memory, the cache folder and the hosts.</summary>
[Placeholder("file service")]
public sealed class FilesManagerModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>On release, files that are meant to stay go as well.</summary>
    public bool allowTotalUnload;

    /// <summary>Base addresses for all files whose request names none.</summary>
    public string[] defaultHosting = [];

    public string CacheFolder { get; private set; } = "";

    /// <summary>Where the cache keeps a file. Empty for a name that no file in the cache can have.</summary>
    public string GetCachedPath(string fileUrl) => "";
}
