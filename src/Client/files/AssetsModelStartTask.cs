namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Reads the list of shipped files. Without one the game has to download everything, but it goes on.</summary>
public sealed class AssetsModelStartTask : AsynchronousTask
{
    public override void Start()
    {
        var files = context.GetSharedObject<FilesManager>();
        var request = new LoadFileArgs(AssetsModel.GetRelativeFilePath(), FileType.Text)
        {
            forceStreamingAssets = true,
            silent = true,
            errorless = true,
            restartCounter = 0,
            callback = Parse,
        };
        if (files.AddLoadTask(request) is null)
            Complete();
    }

    private void Parse(FileHolder? holder)
    {
        try
        {
            if (string.IsNullOrEmpty(holder?.loadedText))
                Log.Warning("Unable to load streaming assets database " + AssetsModel.GetFileName());
            else
                context.GetSharedObject<AssetsModel>().Parse(holder.loadedText);
            holder?.Dispose();
        }
        finally
        {
            Complete();
        }
    }
}
