namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// A request for a file. A value on purpose: the caller, the manager and the holder each have their own copy,
/// and what one of them changes does not reach the others.
/// </summary>
public struct LoadFileArgs
{
    /// <summary>What new requests get as <see cref="forceRefresh"/>.</summary>
    public static bool forceRefreshByDefault;

    /// <summary>Called when the file has loaded or failed; after a failure it has no content. It may run before the request returns.</summary>
    public Action<FileHolder?>? callback;

    /// <summary>The file's path in the cache, or in the package while that is searched.</summary>
    public string absoluteLocalFileName = "";
    public FileType fileType;

    /// <summary>Identifies the file everywhere: a path relative to each host, or an absolute URL.</summary>
    public string fileUrl;

    /// <summary>Ask a server even if the package or the cache has the file.</summary>
    public bool forceRemote;

    /// <summary>Never ask a server.</summary>
    public bool forceLocal;

    /// <summary>The package has the file, whatever its list says.</summary>
    public bool forceStreamingAssets;

    /// <summary>Make each URL unique, so that no HTTP cache on the way answers the request.</summary>
    public bool forceRefresh = forceRefreshByDefault;

    /// <summary>A form to POST instead of a plain GET.</summary>
    public WebForm? form;

    /// <summary>Runs after <see cref="callback"/>.</summary>
    public Action? parameterlessCallback;

    /// <summary>Runs when the file has been written to the cache, or did not need to be.</summary>
    public Action<FileHolder?>? cacheCallback;

    /// <summary>The queue that runs the load and waits for it. Null for the manager's own.</summary>
    public ITaskQueue? queue;

    /// <summary>Keep the file's bytes beside what was made of them.</summary>
    public bool saveBytes;

    /// <summary>No reports about a missing file.</summary>
    public bool silent;

    /// <summary>No reports about a failed download, and no <see cref="LoadingRestarted"/>.</summary>
    public bool errorless;

    /// <summary>How often a download is retried; 5 times when null. With 0 no other host is tried, either.</summary>
    public int? restartCounter;

    /// <summary>Set by the manager for files from the package.</summary>
    public bool isStreamingAssets;
    public bool readCache = true;

    /// <summary>Whether to write the file to the cache. Null counts as true, except for files from the package.</summary>
    public bool? writeCache;

    /// <summary>Take the file from another context that has it.</summary>
    public bool useMemory = true;

    /// <summary>Ask the hosts of the version information when the request names none.</summary>
    public bool useDefaultHosting = true;
    public bool allowSyncBundleLoad;

    /// <summary>The path or address that is being loaded.</summary>
    public string remoteUrl;
    public string[]? defaultHostings;

    /// <summary>Base URLs, tried in turn, in place of the default ones.</summary>
    public string[]? hostings;

    /// <summary>Set by the manager.</summary>
    public Context context = null!;

    /// <summary>Take the file from the package although its time stamp differs.</summary>
    public bool preferStreamingAssets;

    /// <summary>The priority that the load gets once a second queue waits for it.</summary>
    public float priority = float.MaxValue;

    /// <summary>This file may come from a server in a release build.</summary>
    public bool silentLoadOnRelease;
    public bool background;
    public bool syncCache = true;

    /// <summary>Only fetch the file into the cache. After a successful load <see cref="callback"/> does not run.</summary>
    public bool unloadAfterCache;

    /// <summary>The address of the last download.</summary>
    public string? actualUrl;

    private readonly bool valid_ = true;

    /// <param name="fileUrl">May be empty when there are <paramref name="hostings"/>: these are complete addresses then.</param>
    public LoadFileArgs(string? fileUrl, FileType fileType, string[]? hostings = null)
    {
        if (string.IsNullOrEmpty(fileUrl) && hostings is not { Length: > 0 })
            throw new ArgumentNullException(nameof(fileUrl));
        if (fileUrl?.EndsWith('/') == true)
            throw new ArgumentException("fileUrl");

        this.fileUrl = remoteUrl = fileUrl ?? "";
        this.fileType = fileType;
        this.hostings = hostings;
    }

    /// <summary>False for a value that was made without the constructor.</summary>
    public readonly bool IsValid => valid_;

    public readonly bool writeCacheByDefault => writeCache ?? true;

    public readonly bool useCache => readCache || writeCacheByDefault;

    public readonly bool HasHostings => defaultHostings is { Length: > 0 } || hostings is { Length: > 0 };

    /// <summary>The URL as it is shown in log lines.</summary>
    public readonly string DisplayUrl
    {
        get
        {
            if (!string.IsNullOrEmpty(actualUrl))
                return actualUrl;
            if (!string.IsNullOrEmpty(fileUrl))
                return fileUrl;
            return useDefaultHosting || hostings is not { Length: > 0 } ? "undefined url" : hostings[0];
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => forceRefreshByDefault = false;
}
