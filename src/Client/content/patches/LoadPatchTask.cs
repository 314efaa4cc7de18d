using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>
/// Downloads and applies the patch of the deploy. The game does not use it: a patch may set members of any component,
/// and nobody signs it.
/// </summary>
public sealed class LoadPatchTask : LoadContentTask, ILevelLoadingTask
{
    public LoadPatchTask() => Priority = 10002;

    public override void Start()
    {
        if (DeployPatchStorage.Url is not { Length: > 0 } url)
        {
            Complete();
            return;
        }

        filesManager_.AddLoadTask(new LoadFileArgs(url, FileType.Text, DeployPatchStorage.Hostings)
        {
            useDefaultHosting = false,
            absoluteLocalFileName = context.GetSharedObject<FilesManagerModel>().GetCachedPath(url),
            silentLoadOnRelease = true,
            callback = Apply,
        });
    }

    private void Apply(FileHolder? file)
    {
        try
        {
            if (file?.loadedText is { } patch)
                new PatchUtilsTreeFormat(context).ApplyPatch(patch);
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, data: file!.args.fileUrl, exc: failure);
            filesManager_.Discard(file);
        }

        Complete();
    }
}
