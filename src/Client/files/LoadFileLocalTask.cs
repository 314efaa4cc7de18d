/*
 * Chooses how the base class loads the file: bytes and synchronous bundles end within Start,
 * background bundles in a later frame.
 */
namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Reads a file of any type from the disk.</summary>
public sealed class LoadFileLocalTask(FileHolder file, FilesManagerModel model) : LoadFromDiskTask(file, model)
{
    protected override void OnStart()
    {
        // Only a type with no bit of IsBundle is read as plain bytes.
        if ((File.Type & FileType.IsBundle) == 0)
            ReadFile();
        else if (FilesLoadingSettings.SyncAssetLoading || !Application.IsPlaying)
            OpenBundle();
        else
            OpenBundleAsync();
    }
}
