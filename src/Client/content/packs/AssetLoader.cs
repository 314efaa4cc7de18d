using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>What all loaders share. One queue, so that downloads in the background never compete with each other.</summary>
public sealed class ContentPacksLoaderEnvironment(Context context)
{
    public readonly FilesManager filesManager = context.GetSharedObject<FilesManager>();
    public readonly TaskQueue loadingQueue = new("Content packs") { context = context };
}

/// <summary>Fetches one file after another into the cache, without a word when that fails.</summary>
public sealed class AssetLoader(ContentPacksLoaderEnvironment environment)
{
    /// <summary>Absent before the first load.</summary>
    public AssetFileData lastAsset = null!;

    /// <summary>The load is over, well or badly. May be raised inside <see cref="Load"/>.</summary>
    public event Action<AssetLoader>? Loaded;

    /// <summary>Whether the last load brought its file.</summary>
    public bool Succeeded { get; private set; }

    public void Load(AssetFileData asset)
    {
        lastAsset = asset;
        environment.filesManager.AddLoadTask(new LoadFileArgs(asset.Path, FileType.Bytes)
        {
            queue = environment.loadingQueue,
            unloadAfterCache = true,
            silent = true,
            errorless = true,
            cacheCallback = HandleCached,
        });
    }

    private void HandleCached(FileHolder? file)
    {
        Succeeded = file is { HasContent: true };
        Loaded?.Invoke(this);
    }
}
