using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>A step of loading the deploy. Its services are there once a queue has taken it.</summary>
public abstract class LoadContentTask : AsynchronousTask
{
    protected VersionModel versionModel_ = null!;
    protected ContentLoaderModel model_ = null!;
    protected FilesManager filesManager_ = null!;

    protected override void OnInit()
    {
        versionModel_ = context.GetSharedObject<VersionModel>();
        model_ = context.GetSharedObject<ContentLoaderModel>();
        filesManager_ = context.GetSharedObject<FilesManager>();
    }
}
