using ObjectsInteractionsContentModule;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObjectsInteractionsModule;

/// <summary>Preloads the bundles of all items while the game loads, so that no level stands empty for its first frames.</summary>
public sealed class ProductionItemsLoadTask : AsynchronousTask
{
    public override void Start()
    {
        var files = context.GetSharedObject<FilesManager>();
        var fork = context.AddDisposable(new ForkHelper(context));
        foreach (var item in context.content!.GetMap<ProductionItemsEntry>().Values)
            if (item.TryGetFullBundlePath(out var path))
                files.AddLoadTask(new LoadFileArgs(path, FileType.UncompressedBundle) { queue = fork });
        fork.Finalize(Complete);
    }
}
