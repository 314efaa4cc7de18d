namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Writes downloaded files into the cache. Cached files are never changed: newer content has another URL.</summary>
public sealed class CacheManager : SharedObjectWithDisposeFlagCheck
{
    /// <param name="absolutePath">Empty for a file that the cache cannot hold.</param>
    public void SaveFileToCache(byte[]? data, string absolutePath)
    {
        if (FilesDeveloperSettings.disableCache || data is not { Length: > 0 } || !IsFree(absolutePath))
            return;
        if (FilesDeveloperSettings.debug)
            Log.Info("file: Save to cache {0} start", absolutePath);
        IOUtils.TrySaveFile(absolutePath, data);
        if (FilesDeveloperSettings.debug)
            Log.Info("file: Save to cache {0} end", absolutePath);
    }

    /// <summary>
    /// True when nothing exists at the path and no file blocks one of its parent folders. The first failed write stops all writing, so a
    /// write that is sure to fail is not tried.
    /// </summary>
    private static bool IsFree(string path)
    {
        if (path.Length == 0 || Path.Exists(path))
            return false;
        var above = Path.GetDirectoryName(path);
        while (above is not null && !Path.Exists(above))
            above = Path.GetDirectoryName(above);
        return Directory.Exists(above);
    }
}
