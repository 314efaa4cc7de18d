using System.Text.RegularExpressions;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The factory of file holders: checks whether a source has a file, and creates the holder with the task that loads it from there.</summary>
public sealed partial class FileHolderFabric
{
    private readonly AssetsModel assetsModel_;
    private readonly FilesManagerModel model_;
    private readonly LayerMemory files_;

    internal FileHolderFabric(FilesManagerModel model, LayerMemory files, Context context)
    {
        model_ = model;
        files_ = files;
        assetsModel_ = context.GetSharedObject<AssetsModel>();
    }

    /// <summary>
    /// Whether a holder in memory can serve the request. It may take over the requested type, or keep its bytes from now on. A holder whose
    /// load brought nothing is never reused.
    /// </summary>
    public static bool CheckIfSameFile(LoadFileArgs args, FileHolder holder)
    {
        if (holder.disposed || (holder.Done && !holder.HasContent))
            return false;
        if (holder.Type == args.fileType)
            return true;
        if (args.fileType == FileType.Bytes)
        {
            holder.SaveAllBytes();
            return !holder.Done || holder.loadedBytes is not null;
        }

        if (holder.Type != FileType.Bytes)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, $"Unable to change file type from {holder.Type} to {args.fileType} for file {args.fileUrl}");
            return false;
        }

        if (holder.Done)
            return false;
        holder.Type = args.fileType;
        return true;
    }

    public FileHolder? GetFromMemory(LoadFileArgs args)
    {
        if (files_.TryGet(args.fileUrl, out var holder) && CheckIfSameFile(args, holder))
            return holder;
        if (model_.infiltrate is null || !model_.infiltrate(args.fileUrl, out var bundle, out var animatorMeta))
            return null;

        var ready = new FileHolder(args) { bundle = bundle, animatorMeta = animatorMeta };
        _ = new EditorLoadFileTask(ready, model_);
        AddFileToMemoryCache(args.fileUrl, ready);
        return ready;
    }

    /// <summary>Creates a holder that loads from the package; null when the package lacks the file.</summary>
    public FileHolder? GetFromStreamingAssets(LoadFileArgs args)
    {
        if (!CanLoadStreamingAsset(args))
            return null;
        args.writeCache ??= false;
        args.isStreamingAssets = true;
        args.remoteUrl = model_.GetPackagedPath(args.fileUrl);
        return GetStreamingAssetsFile(args);
    }

    public FileHolder GetStreamingAssetsFile(LoadFileArgs args)
    {
        var holder = new FileHolder(args);
        LoadFileTask task;
        if ((args.fileType & FileType.IsBundle) != 0)
            task = FilesLoadingSettings.SyncLoading && args.allowSyncBundleLoad
                ? new LoadBundleSyncTask(holder, model_)
                : new LoadBundleAsyncTask(holder, model_);
        else
            task = FilesManagerModel.ReadsPackageByWeb ? new LoadFileRemoteTask(holder, model_) : new LoadFileLocalTask(holder, model_);
        return Enter(task);
    }

    /// <summary>Creates a holder that loads from the cache.</summary>
    public FileHolder GetLocalFile(LoadFileArgs args)
    {
        var holder = new FileHolder(args);
        var atOnce = (args.fileType & FileType.IsBundle) != 0
            && (FilesLoadingSettings.SyncLoading || args.allowSyncBundleLoad)
            && !CompileConstants.IOS;
        return Enter(atOnce ? new LoadBundleSyncTask(holder, model_) : new LoadFileLocalTask(holder, model_));
    }

    public FileHolder GetRemoteFile(LoadFileArgs args) => Enter(new LoadFileRemoteTask(new FileHolder(args), model_));

    /// <summary>Takes a file whose name in the package differs in its time stamp only, and writes that name into the request.</summary>
    public FileHolder? TryFindOldVersion(ref LoadFileArgs args)
    {
        var wanted = WithoutStamps(args.fileUrl);
        var found = assetsModel_.assets.Keys.FirstOrDefault(path => WithoutStamps(path) == wanted);
        if (found is null)
            return null;
        if (found != args.fileUrl)
        {
            Log.Info("Getting other version of {0} from streaming assets {1}", args.fileUrl, found);
            args.fileUrl = found;
        }

        return GetFromStreamingAssets(args);
    }

    public bool ExistTnStreamingAssets(string fileUrl) => CanLoadStreamingAsset(new LoadFileArgs(fileUrl, FileType.Bytes));

    /// <summary>The package has a file only if its list says so.</summary>
    public bool CanLoadStreamingAsset(LoadFileArgs args)
    {
        if (args.forceStreamingAssets)
            return true;
        assetsModel_.LoadResources();
        var readsDisk = CompileConstants.STANDALONE || CompileConstants.EDITOR;
        if (readsDisk)
        {
            if (!File.Exists(model_.GetPackagedPath(args.fileUrl)))
                return false;
            if (!Application.IsPlaying)
                return true;
        }

        if (assetsModel_.assets.TryGetValue(args.fileUrl, out var asset) && asset is { s: true, k: >= 1 })
            return true;
        if (readsDisk)
            Log.Warning("{0} is in the package, but {1} does not list it", args.fileUrl, AssetsModel.GetFileName());
        return false;
    }

    public void AddFileToMemoryCache(string fileUrl, FileHolder holder)
    {
        files_.Add(fileUrl, holder);
        model_.allFiles_[fileUrl] = holder;
    }

    private static string WithoutStamps(string path) => Stamp().Replace(path, "").ToLowerInvariant();

    [GeneratedRegex(@"\d\d\d\d\d\d\d\d_\d\d\d\d\d\d", RegexOptions.CultureInvariant)]
    private static partial Regex Stamp();

    /// <summary>
    /// Registers the holder before queueing its task: the queue may start the load at once, and a listener may request the same file.
    /// </summary>
    private FileHolder Enter(LoadFileTask task)
    {
        var holder = task.File;
        AddFileToMemoryCache(holder.args.fileUrl, holder);
        holder.args.queue!.Add(task);
        return holder;
    }
}
