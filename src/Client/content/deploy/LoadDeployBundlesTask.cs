using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>
/// Fetches the bundles of a downloaded deploy that this device lacks. A deploy is played only when it is whole: then no level can be missing
/// later, whatever becomes of the connection.
/// </summary>
/// <param name="failed">Runs before the task completes, at the first bundle that cannot be had.</param>
public sealed class LoadDeployBundlesTask(Action failed) : LoadContentTask
{
    private readonly Queue<string> missing_ = new();

    public override void Start()
    {
        if (versionModel_.deployVersion != LocalDeployUtils.Of(context).GetStreamedVersion())
            FindMissing();
        LoadNext();
    }

    private void FindMissing()
    {
        foreach (var row in context.content!.tables.Values.SelectMany(table => table.Values.OfType<IBundleItem>()))
            if (row.TryGetFullBundlePath(out var path) && !missing_.Contains(path) && !filesManager_.ExistLocally(path))
                missing_.Enqueue(path);
    }

    private void LoadNext()
    {
        if (!missing_.TryDequeue(out var path))
        {
            Complete();
            return;
        }

        filesManager_.AddLoadTask(new LoadFileArgs(path, FileType.Bytes)
        {
            unloadAfterCache = true,
            silent = true,
            errorless = true,

            // The player is waiting, and has a deploy to play. What has arrived stays for the next try.
            restartCounter = 1,
            cacheCallback = _ => HandleCached(path),
        });
    }

    private void HandleCached(string path)
    {
        if (filesManager_.ExistLocally(path))
        {
            LoadNext();
            return;
        }

        Log.Warning("{0} cannot be had", path);
        failed();
        Complete();
    }
}
