using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>
/// Fetches the bundles of a downloaded deploy that this device lacks. Its texts and tables go into the cache last. So a deploy that is found
/// there is whole, and no level can be missing later, whatever becomes of the connection.
/// </summary>
public sealed class LoadDeployBundlesTask : LoadContentTask
{
    private readonly List<FileHolder> loading_ = [];

    /// <summary>The texts and the tables, if a server has sent them.</summary>
    private CacheArgs[] downloaded_ = [];
    private string? version_;
    private TaskQueue downloads_ = null!;
    private int missing_;

    public override void Start()
    {
        version_ = versionModel_.deployVersion;
        downloaded_ =
        [
            .. new[] { model_.localeFile, model_.deployFile }
                .Where(file => file is { loadType: LoadType.Remote })
                .Select(file => new CacheArgs(file!.loadedBytes!, file.args.absoluteLocalFileName)),
        ];
        string[] paths = version_ == LocalDeployUtils.Of(context).GetStreamedVersion() ? [] : [.. FindMissing()];
        missing_ = paths.Length;
        downloads_ = NewDownloads();
        if (missing_ == 0)
            Finish();

        // They load one after the other, but the loading screen counts them all from the beginning.
        foreach (var path in paths)
            if (!isOver_ && Load(path) is { } file)
                loading_.Add(file);
    }

    private IEnumerable<string> FindMissing() => context.content!.tables.Values
        .SelectMany(table => table.Values.OfType<IBundleItem>())
        .Select(row => row.TryGetFullBundlePath(out var path) ? path : "")
        .Distinct()
        .Where(path => path.Length > 0 && !filesManager_.ExistLocally(path));

    private FileHolder? Load(string path) => filesManager_.AddLoadTask(new LoadFileArgs(path, FileType.Bytes)
    {
        queue = downloads_,
        unloadAfterCache = true,
        silent = true,
        errorless = true,

        // The player is waiting, and has another deploy. What has arrived stays for the next try.
        restartCounter = 1,
        cacheCallback = file => HandleCached(path, file),
    });

    private void HandleCached(string path, FileHolder? file)
    {
        if (filesManager_.ExistLocally(path))
        {
            // Also when the start has gone on without them: then the next one has this deploy.
            if (--missing_ == 0)
                Finish();
            return;
        }

        if (isOver_)
            return;
        Log.Warning("{0} cannot be had", path);
        foreach (var other in loading_)
            if (other != file && !other.disposed)
                filesManager_.Unload(other);
        if (!model_.TryLoadOtherDeploy())
            Finish();
    }

    private void Finish()
    {
        foreach (var file in downloaded_)
            context.GetSharedObject<CacheManager>().SaveFileToCache(file.data, file.absolutePath);
        var deploys = LocalDeployUtils.Of(context);
        deploys.MarkAsLatest(version_);

        // On a full disk the next start has to ask the server again.
        if (deploys.GetLocalVersion() != version_)
            model_.hasServerVersion = false;
        Complete();
    }
}
