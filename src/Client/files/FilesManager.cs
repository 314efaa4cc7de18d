using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Loads the files of one context: from memory, the shipped package, the cache or a server, in this order. A file is unloaded with the
/// context that requested it first.
/// </summary>
[MultipleInstances]
public sealed class FilesManager : SharedObjectWithDisposeFlagCheck
{
    private const int ReportedFiles = 100;

    private CacheManager cacheManager_ = null!;
    private FileHolderFabric fabric_ = null!;
    private FilesManagerModel model_ = null!;

    /// <summary>Null before initialisation and after disposal.</summary>
    private LayerMemory? files_;

    /// <summary>Runs the loads of requests that name no queue, one at a time.</summary>
    public ITaskQueue DefaultQueue { get; private set; } = null!;

    public static void DisposeFile(FileHolder holder) => holder.Dispose();

    /// <summary>
    /// Requests a file. Returns its holder, which may be filled already or later; null when the file is unavailable. The callbacks may run
    /// before this returns, so they use the holder that they are given.
    /// </summary>
    public FileHolder? AddLoadTask(LoadFileArgs args) => AddLoadTask(args, out _);

    public FileHolder? AddLoadTask(LoadFileArgs args, out LoadType type)
    {
        type = LoadType.Undefined;
        if (!args.IsValid)
        {
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, "Do not use parameterless constructor of LoadFileArgs!");
            return null;
        }

        if (files_ is null)
        {
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, "Files manager is not inited! File will not be loaded!");
            return null;
        }

        FillIn(ref args);
        var holder = Find(ref args, out type);
        if (holder is null)
        {
            InvokeCallback(null, args);
            return null;
        }

        holder.loadType = type;
        LogRequest(holder, args, type);
        WhenLoaded(holder, args);
        FileAdded.Raise(context, holder, type);
        return holder;
    }

    public FileHolder? AddLoadBundleTask(string fileUrl, Action<FileHolder?>? callback) =>
        AddLoadTask(new LoadFileArgs(fileUrl, FileType.UncompressedBundle) { callback = callback });

    /// <summary>Unloads a file and everything loaded from it, even if others use it.</summary>
    public void Unload(FileHolder holder)
    {
        if (holder.forbidUnload)
            return;
        model_.Forget(holder);
        if (files_ is null)
            return;
        if (files_.Remove(holder))
            LogUnload(holder);
        else if (Application.IsPlaying)
            Exc.Report(ExcMap.RUNTIME_WARNING, "Unable to unload file", this, $"Unable to unload {holder.args.fileUrl}");
        else
            Log.Warning("Unable to unload {0}", holder.args.fileUrl);
        holder.Dispose();
    }

    /// <summary>Like <see cref="Unload"/>, but a file that is still loading reaches the cache first, and one that others wait for stays.</summary>
    public void UnloadSafe(FileHolder holder)
    {
        if (holder.State == LoadState.Loaded)
            Unload(holder);
        else if (holder.Waiting <= 1)
            holder.markedForUnload = true;
    }

    /// <summary>Unloads a damaged file and deletes it from the cache, so that it is downloaded again. For the reader who finds the damage.</summary>
    public void Discard(FileHolder holder)
    {
        model_.DeleteCached(GetCachedPath(holder));
        if (!holder.forbidUnload)
        {
            Unload(holder);
            return;
        }

        // Others may be using it, but nobody gets it any more.
        model_.Forget(holder);
        files_?.Replace(holder);
    }

    /// <summary>Whether this context has asked for the file.</summary>
    public bool Contains(string fileUrl, [NotNullWhen(true)] out FileHolder? holder)
    {
        holder = null;
        return files_ is not null && files_.TryGet(fileUrl, out holder);
    }

    /// <summary>Whether the package or the cache has the file.</summary>
    [DebugMethod]
    public bool ExistLocally(string fileUrl) =>
        fabric_.ExistTnStreamingAssets(fileUrl) || File.Exists(model_.GetCachedPath(fileUrl));

    /// <summary>Writes the largest files in memory to the log.</summary>
    [DebugMethod("Report files memory", DebugMethodCategory.Profiling)]
    public void ReportMemoryUsage() => Log.Info("{0}", string.Join('\n', model_.allFiles_.Values
        .Order()
        .Take(ReportedFiles)
        .Select(holder => $"{holder.args.fileUrl}: {holder.GetSize() / 1024f / 1024f:F2}mb")));

    /// <summary>Offers the types of files to the developer menu.</summary>
    [DebugMethodArguments]
    public void LoadFileDebugArgs(DebugMethodArguments arguments)
    {
        arguments.Skip();
        var types = arguments.AddArgument(ParameterValueType.Custom, "fileType");
        foreach (var type in Enum.GetValues<FileType>())
            types.AddValue(type.ToString(), (int)type);
    }

    protected override void Initialize()
    {
        model_ = GetSharedObject<FilesManagerModel>();
        cacheManager_ = GetSharedObject<CacheManager>();
        DefaultQueue = new TaskQueue("Files of " + context.name) { context = context };
        files_ = new LayerMemory();
        Log.Info("[FilesManager {1}]: streaming assets folder: {0}", Application.StreamingAssetsPath, context);
        fabric_ = new FileHolderFabric(model_, files_, context);
    }

    protected override void DisposeIfInitialized()
    {
        var holders = files_!.All.ToArray();
        files_ = null;
        foreach (var holder in holders)
        {
            if (model_.allowTotalUnload)
                holder.forbidUnload = false;
            if (holder.forbidUnload)
                continue;
            model_.Forget(holder);
            LogUnload(holder);
            holder.Dispose();
        }
    }

    /// <summary>Fills in the fields that the caller leaves to the manager.</summary>
    private void FillIn(ref LoadFileArgs args)
    {
        args.context = context;
        args.queue ??= DefaultQueue;
        args.remoteUrl = args.fileUrl;
        if (!args.useDefaultHosting)
            return;
        args.defaultHostings = model_.defaultHosting;
        if (args.useCache && string.IsNullOrEmpty(args.absoluteLocalFileName))
            args.absoluteLocalFileName = model_.GetCachedPath(args.fileUrl);
    }

    private FileHolder? Find(ref LoadFileArgs args, out LoadType type)
    {
        type = LoadType.MemoryGlobal;
        if (args.useMemory && model_.allFiles_.TryGetValue(args.fileUrl, out var holder) && FileHolderFabric.CheckIfSameFile(args, holder))
        {
            holder.markedForUnload = false;
            JoinQueue(holder, args);
            return holder;
        }

        if (!args.forceRemote && FindLocally(ref args, out type) is { } local)
            return local;
        type = args.forceLocal ? LoadType.Undefined : LoadType.Remote;
        return args.forceLocal ? null : fabric_.GetRemoteFile(args);
    }

    private FileHolder? FindLocally(ref LoadFileArgs args, out LoadType type)
    {
        type = LoadType.MemoryLayer;
        if (fabric_.GetFromMemory(args) is { } known)
        {
            JoinQueue(known, args);
            return known;
        }

        type = LoadType.StreamingAssets;
        if (fabric_.GetFromStreamingAssets(args) is { } packaged)
            return packaged;
        if (args.preferStreamingAssets && fabric_.TryFindOldVersion(ref args) is { } other)
            return other;

        type = LoadType.Cache;
        return args.readCache && IsCached(args) ? fabric_.GetLocalFile(args) : null;
    }

    /// <summary>A file that still loads in another queue holds up the queue of this request as well.</summary>
    private void JoinQueue(FileHolder holder, LoadFileArgs args)
    {
        if (holder.Done || ReferenceEquals(holder.args.queue, args.queue))
            return;
        holder.forbidUnload = true;
        if (FilesDeveloperSettings.debug || holder.logState)
            Log.Info(
                "Attempt to load file, that is already loading in another queue {2} task {0} in layer {1}",
                args.fileUrl, context, holder.loadType);
        holder.FileTask.Priority = args.priority;

        // A fork would call back once for each time it has the task.
        if (!args.queue!.Tasks.Contains(holder.FileTask))
            args.queue.Add(holder.FileTask);
    }

    /// <summary>True when the cache has the file. A bundle's header is checked, so that an unusable one is downloaded again.</summary>
    private bool IsCached(in LoadFileArgs args)
    {
        var path = args.absoluteLocalFileName;
        if (!File.Exists(path))
            return false;
        if (!args.fileUrl.EndsWith(AssetBundle.Extension, StringComparison.Ordinal))
            return true;

        if (LoadFileTask.ReadVersion(ReadHead(path), args.fileUrl))
            return true;
        model_.DeleteCached(path);
        return false;
    }

    private void WhenLoaded(FileHolder holder, LoadFileArgs args)
    {
        if (holder.Done)
        {
            InvokeCallback(holder, args);
            return;
        }

        holder.Waiting++;
        holder.IsAwaitedForUse |= !args.unloadAfterCache;
        holder.Loaded += HandleLoaded;

        void HandleLoaded()
        {
            holder.Loaded -= HandleLoaded;
            holder.Waiting--;
            args.unloadAfterCache &= !holder.IsAwaitedForUse;
            InvokeCallback(holder, args);
        }
    }

    private void InvokeCallback(FileHolder? holder, LoadFileArgs args)
    {
        if (holder is not null)
        {
            if (holder.logState)
                Log.Info("Loaded {0}", holder.args.DisplayUrl);
            FileLoaded.Raise(context, holder);
            if (holder.args.writeCacheByDefault)
                cacheManager_.SaveFileToCache(holder.bytesForCache, GetCachedPath(holder));
            holder.bytesForCache = null;
        }

        args.cacheCallback.SafeInvoke(holder);
        if (holder is not null && holder.Waiting == 0)
        {
            if (holder.markedForUnload)
                Unload(holder);
            else if (args.unloadAfterCache)
                UnloadSafe(holder);
        }

        if (Disposed || holder is { disposed: true })
            return;
        args.callback.SafeInvoke(holder);
        args.parameterlessCallback.SafeInvoke();
    }

    private string GetCachedPath(FileHolder holder) =>
        holder.args.isStreamingAssets ? model_.GetCachedPath(holder.args.fileUrl) : holder.args.absoluteLocalFileName;

    private void LogRequest(FileHolder holder, in LoadFileArgs args, LoadType type)
    {
        const string format = "Add load {2} task {0} in layer {1}";
        if (type != LoadType.Remote || args.unloadAfterCache)
        {
            if (FilesDeveloperSettings.debugEvenMore)
                Log.Info(format, args.fileUrl, context, type == LoadType.Remote ? "RemoteToCache" : args.forceLocal ? "Preload" : type);
            return;
        }

        Log.Info(format, args.DisplayUrl, context, type);
        holder.logState = true;
        var isRelease = CompileConstants.RETAIL && !CompileConstants.EDITOR;
        if ((isRelease || FilesDeveloperSettings.errorOnRemoteFileLoading)
            && !args.silentLoadOnRelease && !model_.allowLoadingFromProd
            && holder.FileTask is LoadFileRemoteTask { HasAddress: true })
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, $"Attempt to load file from remote on release:{args.fileUrl}!");
    }

    private static byte[] ReadHead(string path)
    {
        try
        {
            var head = new byte[LoadFileTask.VersionEnd];
            using var file = File.OpenRead(path);
            return head[..file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false)];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning("{0}", failure.Message);
            return [];
        }
    }

    private static void LogUnload(FileHolder holder)
    {
        if (FilesDeveloperSettings.debug || holder.logState)
            Log.Info("Unload {0}", holder.args.fileUrl);
    }
}
