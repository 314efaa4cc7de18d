/*
 * Ends the load inside Start, so Loaded is raised before Start returns.
 */
namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Opens a bundle synchronously.</summary>
public sealed class LoadBundleSyncTask(FileHolder file, FilesManagerModel model) : LoadFromDiskTask(file, model)
{
    protected override void OnStart() => OpenBundle();
}
