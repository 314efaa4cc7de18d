using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>A step of loading the deploy. Its services are available once it has been added to a queue.</summary>
public abstract class LoadContentTask : AsynchronousTask, IDisposable
{
    protected VersionModel versionModel_ = null!;
    protected ContentLoaderModel model_ = null!;
    protected FilesManager filesManager_ = null!;

    /// <summary>The start has gone on. What still arrives is for the cache.</summary>
    protected bool isOver_;

    public void Dispose() => isOver_ = true;

    /// <summary>Ends a wait for the server that has become too long, if this device has another deploy.</summary>
    internal virtual void StopWaiting() => model_.TryLoadOtherDeploy();

    protected override void OnInit()
    {
        versionModel_ = context.GetSharedObject<VersionModel>();
        model_ = context.GetSharedObject<ContentLoaderModel>();
        filesManager_ = context.GetSharedObject<FilesManager>();
    }

    /// <summary>A queue for files that a server may send: the game's other files must not wait for one that is slow or does not answer.</summary>
    protected TaskQueue NewDownloads() => new("Downloads of " + GetType().Name) { context = context };
}
