using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>Fetches one file of the deploy. Completes whether the file comes or not.</summary>
public abstract class LoadDeployTaskBase : LoadContentTask, ILoadTask
{
    public override void Start() => filesManager_.AddLoadTask(new LoadFileArgs(GetUrl(), FileType.Bytes)
    {
        queue = NewDownloads(),
        callback = HandleDeployLoaded,

        // It goes there last, when the deploy is whole.
        writeCache = false,
    });

    protected abstract string GetUrl();

    /// <param name="file">Without bytes when the load has failed.</param>
    /// <returns>False to ask once more, with a new address.</returns>
    protected abstract bool OnComplete(FileHolder? file);

    /// <inheritdoc cref="OnComplete"/>
    protected void HandleDeployLoaded(FileHolder? file)
    {
        if (isOver_)
            return;
        var isDone = true;
        try
        {
            isDone = OnComplete(file);
        }
        finally
        {
            if (isDone)
                Complete();
            else
                Start();
        }
    }
}
