using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>
/// Fetches the bundles of a downloaded deploy that this device lacks. A deploy is played only when it is whole: then no level can be missing
/// later, whatever becomes of the connection.
/// </summary>
/// <param name="failed">Runs before the task completes, at the first bundle that cannot be had.</param>
public sealed class LoadDeployBundlesTask(Action failed) : LoadContentTask
{
    private readonly List<FileHolder> loading_ = [];
    private int missing_;

    public override void Start()
    {
        string[] paths = versionModel_.deployVersion == LocalDeployUtils.Of(context).GetStreamedVersion() ? [] : [.. FindMissing()];
        missing_ = paths.Length;
        if (missing_ == 0)
            Complete();

        // They load one after the other, but the loading screen counts them all from the beginning.
        foreach (var path in paths)
            if (!IsCompleted && Load(path) is { } file)
                loading_.Add(file);
    }

    private IEnumerable<string> FindMissing() => context.content!.tables.Values
        .SelectMany(table => table.Values.OfType<IBundleItem>())
        .Select(row => row.TryGetFullBundlePath(out var path) ? path : "")
        .Distinct()
        .Where(path => path.Length > 0 && !filesManager_.ExistLocally(path));

    private FileHolder? Load(string path) => filesManager_.AddLoadTask(new LoadFileArgs(path, FileType.Bytes)
    {
        unloadAfterCache = true,
        silent = true,
        errorless = true,

        // The player is waiting, and has another deploy. What has arrived stays for the next try.
        restartCounter = 1,
        cacheCallback = file => HandleCached(path, file),
    });

    private void HandleCached(string path, FileHolder? file)
    {
        if (IsCompleted)
            return;
        if (filesManager_.ExistLocally(path))
        {
            if (--missing_ == 0)
                Complete();
            return;
        }

        Log.Warning("{0} cannot be had", path);
        foreach (var other in loading_)
            if (other != file && !other.disposed)
                filesManager_.Unload(other);
        failed();
        Complete();
    }
}
