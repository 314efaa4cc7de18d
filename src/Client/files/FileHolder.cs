using ObrelBundles;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// One file in memory, shared by all who request it. Its fields are filled when <see cref="Loaded"/> is raised; after a failed load they
/// stay empty. The files manager that created it also disposes it, with everything loaded from it.
/// </summary>
public sealed class FileHolder : IDisposable, IComparable<FileHolder>
{
    /// <summary>The cached hierarchy of a graphics bundle, once it has been parsed.</summary>
    public RenderHierarchy? renderHierarchy;

    /// <summary>The cached template to instantiate, once it has been looked up.</summary>
    public SceneObject? mainTemplate;
    public bool disposed;
    public Texture? loadedTexture;

    /// <summary>The raw bytes, kept for files requested as bytes and when the request says so.</summary>
    public byte[]? loadedBytes;

    /// <summary>Downloaded, and not written to the cache yet.</summary>
    public byte[]? bytesForCache;
    public AssetBundle? loadedAssetBundle;
    public string? loadedText;
    public AudioClip? audioClip;

    /// <summary>The main asset of the bundle, once <see cref="GetBundle()"/> has found it.</summary>
    public EngineObject? bundle;
    public string? hierarchyMeta;
    public string? animatorMeta;

    /// <summary>Unload it as soon as it is in the cache.</summary>
    public bool markedForUnload;

    /// <summary>Keeps the file loaded until everything is unloaded, because several queues wait for it.</summary>
    public bool forbidUnload;
    public long bytesSize;

    /// <summary>A reference count for the file's users. The file system does not maintain it.</summary>
    public int LinksCounter;

    /// <summary>Write its loads to the log.</summary>
    public bool logState;
    public LoadType loadType;

    /// <summary>How many requests are still pending.</summary>
    internal int Waiting;

    /// <summary>One of the requests that waited for the load wants to use the file, not only to have it cached.</summary>
    internal bool IsAwaitedForUse;

    private LoadFileArgs args_;

    public FileHolder(LoadFileArgs args)
    {
        args_ = args;
        args_.callback = null;
        args_.parameterlessCallback = null;
    }

    public event Action? Started;

    /// <summary>Raised when the load has ended, with success or failure.</summary>
    public event Action? Loaded;

    public FileType Type
    {
        get => args_.fileType;
        set => args_.fileType = value;
    }

    /// <summary>A copy of the request that the holder was made for.</summary>
    public LoadFileArgs args => args_;

    /// <summary>The context of the manager that created the holder.</summary>
    public Context context => args_.context;

    /// <summary>The task that loads the file. Null only while the holder is being created.</summary>
    public LoadFileTask FileTask { get; private set; } = null!;

    public LoadState State => FileTask.State;

    public bool Done => FileTask.Done;

    public float LoadingDuration => FileTask.LoadingDuration;

    /// <summary>True when the load has produced something. Assets that were destroyed since do not count.</summary>
    public bool HasContent =>
        loadedBytes is not null || loadedText is not null
        || loadedTexture.Exists() || loadedAssetBundle.Exists() || audioClip.Exists() || bundle.Exists();

    /// <summary>The name of the first scene in the bundle, or of the main asset.</summary>
    public string? SceneName =>
        loadedAssetBundle.Exists() ? Path.GetFileNameWithoutExtension(loadedAssetBundle.ScenePaths.FirstOrDefault())
        : bundle.Exists() ? bundle.Name
        : null;

    public void SetFileGetter(LoadFileTask task)
    {
        FileTask = task;
        task.Started += HandleStarted;
        task.Loaded += HandleLoaded;
    }

    /// <summary>From now on the holder keeps the file's bytes, and they go to the cache.</summary>
    public void SaveAllBytes()
    {
        args_.saveBytes = true;
        args_.writeCache = true;
    }

    /// <summary>Notes the size. Keeps the bytes themselves only when forced, or when the request says so.</summary>
    public void SetBytes(byte[]? bytes, bool force)
    {
        if (bytes is null)
            return;
        bytesSize = bytes.Length;
        if (force || args_.saveBytes)
            loadedBytes = bytes;
    }

    /// <summary>Decodes an image into a texture of its size; null when the bytes are not an image.</summary>
    internal static Texture? DecodeTexture(byte[] bytes, string name)
    {
        var texture = new Texture(2, 2) { Name = name };
        if (texture.LoadImage(bytes))
            return texture;
        EngineObject.DestroyNow(texture);
        return null;
    }

    /// <summary>Decodes the file's bytes into the requested type. When that fails, the holder stays empty.</summary>
    internal bool Fill(byte[] bytes)
    {
        if (!TryMakeContent(bytes))
            return false;
        SetBytes(bytes, force: Type == FileType.Bytes);
        return true;
    }

    /// <inheritdoc cref="Fill(byte[])"/>
    internal bool Fill(AssetBundle? loaded)
    {
        loadedAssetBundle = loaded;
        if (Type == FileType.AudioBundle && loaded.Exists())
            audioClip = loaded.LoadAll<AudioClip>().FirstOrDefault();
        return loaded.Exists();
    }

    /// <summary>Records the URL that the file is being loaded from.</summary>
    public void UpdateUrls(string url)
    {
        args_.remoteUrl = url;
        args_.actualUrl = url;
    }

    /// <summary>An estimate of the bytes in memory.</summary>
    public long GetSize()
    {
        if ((loadedBytes ?? bytesForCache) is { } bytes)
            return bytes.Length;
        EngineObject?[] assets = [loadedTexture, audioClip, bundle, loadedAssetBundle];
        return Array.Find(assets, asset => asset.Exists())?.MemorySize ?? 0;
    }

    /// <summary>The main asset: the first template of the bundle, or else its first asset.</summary>
    public EngineObject? GetBundle()
    {
        if (bundle.Exists() || !loadedAssetBundle.Exists())
            return bundle;

        var names = loadedAssetBundle.AssetNames;
        var name = names.FirstOrDefault(name => name.EndsWith(AssetBundle.TemplateExtension, StringComparison.OrdinalIgnoreCase))
            ?? names.FirstOrDefault();
        if (name is not null)
            return bundle = loadedAssetBundle.Load<EngineObject>(name);

        Exc.Report(
            ExcMap.CONTENT_CORRUPT_GRAPHICS,
            $"Unable to determinate correct asset in {args_.fileUrl}:\n{string.Join('\n', names)}");
        return null;
    }

    public T? GetBundle<T>() where T : EngineObject => (T?)GetBundle();

    public void Dispose()
    {
        if (forbidUnload || disposed)
            return;
        disposed = true;
        bytesForCache = loadedBytes = null;
        loadedText = null;
        EngineObject.Destroy(loadedTexture);
        EngineObject.DestroyNow(audioClip);
        if (loadedAssetBundle.Exists())
            loadedAssetBundle.Unload(withObjects: true);
        FileTask.Unload();
        FileTask.Started -= HandleStarted;
        FileTask.Loaded -= HandleLoaded;
    }

    /// <summary>Sorts by size, the largest first.</summary>
    public int CompareTo(FileHolder? other) =>
        ReferenceEquals(this, other) ? 0 : other is null ? 1 : other.GetSize().CompareTo(GetSize());

    public override string ToString() => $"FileHolder for {args_.fileUrl}";

    private bool TryMakeContent(byte[] bytes)
    {
        switch (Type)
        {
            case FileType.Bytes:
                // Nobody else looks at a bundle that is only fetched into the cache.
                return !args_.fileUrl.EndsWith(AssetBundle.Extension, StringComparison.Ordinal) || AssetBundle.IsIntact(bytes);
            case FileType.Text:
                loadedText = new StreamReader(new MemoryStream(bytes)).ReadToEnd();
                return true;
            case FileType.Texture:
                loadedTexture = DecodeTexture(bytes, args_.fileUrl);
                return loadedTexture.Exists();
            case FileType.Audio:
                audioClip = AudioClip.Decode(bytes, args_.fileUrl);
                return audioClip.Exists();
            case FileType.UncompressedBundle or FileType.AudioBundle:
                return Fill(AssetBundle.Open(bytes));
            default:
                throw new NotSupportedException($"Unsupported file type {Type}");
        }
    }

    private void HandleStarted()
    {
        FileTask.Started -= HandleStarted;
        Started.SafeInvoke();
    }

    private void HandleLoaded()
    {
        FileTask.Loaded -= HandleLoaded;

        // One by one: a requester that fails must not silence the others.
        foreach (var handler in Loaded?.GetInvocationList() ?? [])
            ((Action)handler).SafeInvoke();
    }
}
