using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>Compares the cache with the list of the game's files: what is here already, and what nobody needs any more.</summary>
public sealed class CacheScanner : SharedObject
{
    /// <summary>Clean paths below the cache. After a scan, those that no current file has claimed.</summary>
    private readonly HashSet<string> cachedFiles_ = [];
    private readonly HashSet<string> obsoleteFiles_ = [];

    /// <summary>Normalises a path inside the cache, for comparison.</summary>
    public static string GetCleanPath(string path)
    {
        var clean = path.Replace(Path.AltDirectorySeparatorChar, Path.DirectorySeparatorChar);
        return clean.StartsWith(Path.DirectorySeparatorChar) ? clean[1..] : clean;
    }

    public string GetCachePath() => GetSharedObject<FilesManagerModel>().CacheFolder;

    /// <summary>Hands each file to its pack, and marks those that need no download.</summary>
    public void ReadCache()
    {
        var root = GetCachePath();
        cachedFiles_.Clear();
        obsoleteFiles_.Clear();
        cachedFiles_.UnionWith(IOUtils.GetAllFiles(root).Select(file => GetCleanPath(Path.GetRelativePath(root, file))));

        var packs = GetSharedObject<ContentModel>().packs;
        foreach (var pack in packs.Values)
            pack.assets.Clear();
        foreach (var asset in GetSharedObject<AssetsModel>().assets.Values)
        {
            packs.GetValueOrDefault(asset.Pack)?.assets.Add(asset);
            Classify(asset);
        }
    }

    /// <summary>Deletes what the scan has left, unless it is newer than the package: a newer deploy may name it.</summary>
    public void TryDeleteObsoleteFiles()
    {
        // Only the package's list of files tells which are needed, and only for the package's own deploy.
        var assets = GetSharedObject<AssetsModel>();
        var isPackagePlayed = assets.loaded && assets.deployVersion == GetSharedObject<VersionModel>().deployVersion;
        if (!isPackagePlayed || ContentPacksLoaderDeveloperSettings.disableDeleteObsoleteCacheFiles)
            return;

        // A newer deploy may be arriving. With a clock that is behind, its files look older than the package.
        if (!GetSharedObject<OnlineModel>().hasActualDeploy)
            return;

        var root = GetCachePath();
        var deploys = GetCleanPath(VersionUtil.DeployDirectory + "/");
        var deleted = new List<string>();
        foreach (var path in cachedFiles_.Where(path => !path.StartsWith(deploys, StringComparison.Ordinal)))
        {
            var file = IOUtils.CombineInside(root, path);
            var isStale = File.Exists(file) && (obsoleteFiles_.Contains(path) || File.GetCreationTimeUtc(file) < assets.creationTime);
            if (!isStale)
                continue;
            GetSharedObject<FilesManagerModel>().DeleteCached(file);
            if (!File.Exists(file))
                deleted.Add(path);
        }

        if (deleted.Count > 0)
            Log.Info("deleting obsolete files...\n{0}", string.Join('\n', deleted));
    }

    private void Classify(AssetFileData asset)
    {
        var path = GetCleanPath(asset.Path);
        if (!cachedFiles_.Contains(path))
        {
            // On a desktop anybody may have removed files from the package.
            var isSealed = !CompileConstants.STANDALONE && !CompileConstants.EDITOR;
            asset.cached = asset.Streaming && (isSealed || GetSharedObject<FilesManager>().ExistLocally(asset.Path));
        }
        else if (asset.Obsolete)
        {
            obsoleteFiles_.Add(path);
        }
        else
        {
            asset.cached = true;
            cachedFiles_.Remove(path);
        }
    }
}
