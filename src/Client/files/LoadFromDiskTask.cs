namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Reads a file of the package or of the cache. A bundle is opened at once, or in the background.</summary>
public abstract class LoadFromDiskTask(FileHolder file, FilesManagerModel model) : LoadFileTask(file, model)
{
    private readonly string address_ = file.args.isStreamingAssets ? file.args.remoteUrl : file.args.absoluteLocalFileName;
    private BundleRequest? request_;

    protected void OpenBundle() => Finish(AssetBundle.Open(address_), address_);

    protected void OpenBundleAsync()
    {
        request_ = AssetBundle.OpenAsync(address_);
        SubscribeToEngineUpdate();
    }

    protected void ReadFile()
    {
        if (System.IO.File.Exists(address_))
            Finish(System.IO.File.ReadAllBytes(address_), address_);
        else
            Fail("file not exist " + address_, address_);
    }

    protected override void EngineUpdate()
    {
        if (request_ is { IsDone: true })
            Finish(request_.Bundle, address_);
    }

    protected override void OnUnload()
    {
        // Nobody would ever close a bundle that opens after this.
        if (!Done && request_ is not null)
            request_.Completed += _ => request_.Bundle?.Unload(withObjects: true);
    }

    protected override void OnUnusable() => Model.DeleteCached(address_);
}
