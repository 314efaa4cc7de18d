namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Writes downloaded files into the cache. Cached files are never changed: newer content has another URL.</summary>
public sealed class CacheManager : SharedObjectWithDisposeFlagCheck
{
    /// <param name="absolutePath">Empty for a file that the cache cannot hold.</param>
    /// <param name="sync">Has no effect: the file is always written before this returns.</param>
    /// <param name="callback">Runs last, whether there was something to write or not.</param>
    public void SaveFileToCache(byte[]? data, string absolutePath, bool sync = false, Action? callback = null)
    {
        if (!FilesDeveloperSettings.disableCache && data is { Length: > 0 })
            Cache(new CacheArgs(data, absolutePath));
        callback.SafeInvoke();
    }

    public void Cache(CacheArgs args)
    {
        if (!IsFree(args.absolutePath))
            return;
        if (FilesDeveloperSettings.debug)
            Log.Info("file: Save to cache {0} start", args.absolutePath);
        IOUtils.TrySaveFile(args.absolutePath, args.data);
        if (FilesDeveloperSettings.debug)
            Log.Info("file: Save to cache {0} end", args.absolutePath);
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

/// <summary>A file for the cache.</summary>
public readonly record struct CacheArgs(byte[] data, string absolutePath);
