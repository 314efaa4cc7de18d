/*
 * Finds the atlas's row, queues its bundle with FilesManager and passes the resulting holder, or
 * null, to SpriteAtlasPrimeController.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace SpriteAtlasModule;

/// <summary>Loads one atlas. Completes also when that fails: the game runs without these icons then.</summary>
public sealed class SpriteAtlasLoadTask(int atlasId) : AsynchronousTask, ILoadTask
{
    public int AtlasId => atlasId;

    public override void Start()
    {
        if (context.content!.TryGet(atlasId, out SpriteAtlasesEntry? entry) && entry.TryGetFullBundlePath(out var path))
        {
            context.GetSharedObject<FilesManager>().AddLoadBundleTask(path, BundleLoaded);
            return;
        }

        Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Table sprite_atlases has no row {atlasId} with a bundle");
        // No load was queued, so no callback will come; this direct call with null is what
        // completes the task.
        BundleLoaded(null);
    }

    public void BundleLoaded(FileHolder? fileHolder)
    {
        try
        {
            context.GetSharedObject<SpriteAtlasPrimeController>().Add(atlasId, fileHolder);
        }
        finally
        {
            // Runs even when Add throws, so the task still completes; the exception then goes on
            // to the caller.
            Complete();
        }
    }

    public override string ToString() => $"{base.ToString()} for {atlasId}";
}
