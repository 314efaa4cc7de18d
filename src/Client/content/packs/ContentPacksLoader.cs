/*
 * Moves files from a waiting queue to idle loaders until one of the two runs out. Start fills both
 * queues and listens for changes of the connection. TryLoadNextAsset pairs a file with a loader,
 * whose Loaded event brings it back through FreeLoader, which then asks for the next file. The
 * assets of the packs must be filled before Start, as ContentPacksManager does by calling
 * CacheScanner.ReadCache first.
 */
using ContentPacksModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>Fetches the missing files of all packs while the device is online. Each is tried once.</summary>
public sealed class ContentPacksLoader : SharedObjectWithDisposeFlagCheck
{
    private readonly Queue<AssetFileData> assetsToLoad_ = new();

    /// <summary>The idle loaders.</summary>
    private readonly Queue<AssetLoader> loader_ = new();

    private OnlineModel onlineModel_ = null!;

    /// <summary>Guards against reentrancy: a load may end inside its call, and the loop further up the stack goes on then.</summary>
    private bool locked_;

    public void Start()
    {
        if (!context.content!.GetSettings<ContentPackSettingsEntry>(out var settings))
            return;

        foreach (var asset in GetSharedObject<ContentModel>().packs.Values.SelectMany(pack => pack.assets).Where(asset => asset.NeedToBeLoaded))
            assetsToLoad_.Enqueue(asset);
        if (ContentPacksLoaderDeveloperSettings.log)
            Log.Info("{0} assets missing: \n{1}", assetsToLoad_.Count, string.Join('\n', assetsToLoad_.Select(asset => asset.Path)));
        if (assetsToLoad_.Count == 0)
            return;

        var environment = new ContentPacksLoaderEnvironment(context);
        // The count limits how many files are handed out at once; with zero, none is ever
        // requested.
        for (var i = 0; i < settings.BackgroundThreadCount; i++)
        {
            var loader = new AssetLoader(environment);
            loader.Loaded += FreeLoader;
            loader_.Enqueue(loader);
        }

        onlineModel_ = GetSharedObject<OnlineModel>();
        Subscribe(onlineModel_.hasInternetConnection.ChangedEvent, TryLoadNextAsset);
        TryLoadNextAsset();
    }

    private void TryLoadNextAsset()
    {
        if (Disposed || locked_ || !onlineModel_.hasInternetConnection)
            return;
        locked_ = true;
        try
        {
            var inMemory = GetSharedObject<FilesManagerModel>().allFiles_;
            // The idle loader is tested first, so that no file leaves the queue without one to
            // take it.
            while (loader_.Count > 0 && assetsToLoad_.TryDequeue(out var asset))
            {
                if (inMemory.ContainsKey(asset.Path))
                    continue;
                // Reported before the call, because a load that ends inside it reports Complete at
                // once.
                Report(ContentPackFileStatus.StartBackground, asset);
                loader_.Dequeue().Load(asset);
            }
        }
        finally
        {
            locked_ = false;
        }
    }

    private void FreeLoader(AssetLoader loader)
    {
        if (Disposed)
            return;
        if (loader.Succeeded)
        {
            Report(ContentPackFileStatus.Complete, loader.lastAsset);
            if (ContentPacksLoaderDeveloperSettings.log)
                Log.Info("Missing asset loaded: {0}", loader.lastAsset.Path);
        }

        // Must come before the next attempt. If the only loader ends inside Load, the nested
        // attempt returns at locked_, and the outer loop then finds one idle loader and goes on.
        loader_.Enqueue(loader);
        TryLoadNextAsset();
    }

    private void Report(int status, AssetFileData asset)
    {
        var level = context.content!.Get<ContentPackEntry>(asset.Pack)?.Level ?? 0;
        GetSharedObject<ContentPacksStatistics>().SendFileDownload(status, asset.Pack, level, asset.Path);
    }
}
