namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Opens a bundle in the background.</summary>
public sealed class LoadBundleAsyncTask(FileHolder file, FilesManagerModel model) : LoadFromDiskTask(file, model)
{
    protected override void OnStart() => OpenBundleAsync();
}
