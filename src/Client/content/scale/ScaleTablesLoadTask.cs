using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ScaleTablesModule;

/// <summary>Brings the files of all scale tables into the cache. Completes whether they come or not.</summary>
public sealed class ScaleTablesLoadTask : AsynchronousTask
{
    public override void Start()
    {
        var files = context.GetSharedObject<FilesManager>();
        var cache = context.GetSharedObject<FilesManagerModel>();
        var fork = new ForkHelper(context);
        foreach (var table in context.content!.GetMap<ScaleTableEntry>().Values)
        {
            if (table.TryGetFullFilePath(out var path) && !File.Exists(cache.GetCachedPath(path)))
                files.AddLoadTask(new LoadFileArgs(path, FileType.Bytes) { queue = fork, writeCache = true, unloadAfterCache = true });
        }

        fork.Finalize(Complete);
    }
}
