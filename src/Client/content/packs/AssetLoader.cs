using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>What all loaders share. One queue, so that downloads in the background never compete with each other.</summary>
public sealed class ContentPacksLoaderEnvironment(Context context)
{
    public readonly FilesManager filesManager = context.GetSharedObject<FilesManager>();
    public readonly TaskQueue loadingQueue = new("Content packs") { context = context };
}

/// <summary>Downloads one file after another into the cache. Failures are not reported.</summary>
public sealed class AssetLoader(ContentPacksLoaderEnvironment environment)
{
    /// <summary>The file requested last; null before the first load.</summary>
    public AssetFileData lastAsset = null!;

    /// <summary>Raised when the load has ended, with success or failure; possibly inside <see cref="Load"/>.</summary>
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
