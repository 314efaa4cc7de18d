using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>A step of loading the deploy. Its services are available once it has been added to a queue.</summary>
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
