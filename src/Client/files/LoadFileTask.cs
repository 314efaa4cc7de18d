using System.Text;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Loads a file into its <see cref="FileHolder"/>. Several queues may hold the same task: the first one starts it, the others wait for it
/// or skip it. It completes once: loaded, failed or cancelled. Not disposable: the first queue to finish it would dispose it for the
/// others.
/// </summary>
public abstract class LoadFileTask : AsynchronousTask, IFinishableTask
{
    /// <summary>The length of a bundle's header up to the end of its format version.</summary>
    internal const int VersionEnd = 24;

    private const int SlowFrames = 60;

    private EventSubscription? subscription_;
    private float startedAt_;
    private float endedAt_;
    private int sleepFrames_ = FilesDeveloperSettings.slowFileLoading ? SlowFrames : 0;
    private bool started_;

    protected LoadFileTask(FileHolder file, FilesManagerModel model)
    {
        File = file;
        Model = model;
        file.SetFileGetter(this);
    }

    public event Action? Started;

    /// <summary>Raised when the load has ended, with success or failure.</summary>
    public event Action? Loaded;

    public FileHolder File { get; }

    /// <summary>True once the load has ended. Set before any callback runs, so that requests from then on are served at once.</summary>
    public bool Done { get; private set; }

    public bool IsFinished => IsCompleted;

    public string? ErrorMessage { get; private set; }

    public LoadState State { get; private set; }

    /// <summary>How long the load took, in seconds; 0 before it has ended.</summary>
    public float LoadingDuration => Done ? endedAt_ - startedAt_ : 0;

    protected FilesManagerModel Model { get; }

    /// <summary>Whether a file with a bundle's name is one that this build can open. Other files always pass.</summary>
    public static bool ReadVersion(ReadOnlySpan<byte> bytes, string url)
    {
        if (!url.EndsWith(AssetBundle.Extension, StringComparison.Ordinal))
            return true;
        var version = bytes.Length < VersionEnd ? "" : Encoding.UTF8.GetString(bytes[(VersionEnd - AssetBundle.FormatVersion.Length)..VersionEnd]);
        if (version == AssetBundle.FormatVersion)
            return true;
        Exc.Report(ExcMap.RUNTIME_WARNING, "Obsolete bundle", data: $"Obsolete bundle {version} {url}");
        return false;
    }

    public override void Start()
    {
        if (IsFinished)
            return;
        if (!started_)
        {
            started_ = true;
            startedAt_ = EngineEventInfo.unscaledTime;
            Started.SafeInvoke();
            Guard(OnStart);
        }
        else if (State == LoadState.Stopped)
        {
            ReSubscribe();
        }
    }

    /// <summary>Resumes a paused load.</summary>
    public void ReSubscribe()
    {
        Unsubscribe();
        SubscribeToEngineUpdate();
    }

    /// <summary>Pauses the load.</summary>
    public void Unsubscribe()
    {
        StopPolling();
        State = LoadState.Stopped;
    }

    /// <summary>Cancels the load. What it has put into the holder belongs to the holder.</summary>
    public void Unload()
    {
        if (State == LoadState.Unloaded)
            return;
        StopPolling();
        OnUnload();
        State = LoadState.Unloaded;

        // A load that is just telling its end completes after that.
        if (!Done)
            Complete();
    }

    /// <summary>Leaves the bytes of a usable file for the cache, if the request allows it.</summary>
    public void SaveBytesForCache(byte[] bytes)
    {
        if (File.args.writeCacheByDefault)
            File.bytesForCache = bytes;
    }

    public override string ToString() => $"{GetType().Name} for {File.args.fileUrl}";

    protected abstract void OnStart();

    /// <summary>Runs in each frame while the load is subscribed.</summary>
    protected virtual void EngineUpdate()
    {
    }

    /// <summary>Releases the resources that the load was using.</summary>
    protected virtual void OnUnload()
    {
    }

    /// <summary>Called when the file exists but is damaged or of another type, before anybody is notified.</summary>
    protected virtual void OnUnusable()
    {
    }

    /// <summary>
    /// Polls with the shared services and not with the context that asked: that one may end while others wait for the file.
    /// </summary>
    protected void SubscribeToEngineUpdate()
    {
        // Not in the frame event that is being raised: it allows only so many new handlers, and the game may begin hundreds of loads in it.
        subscription_ = Model.context.events.Subscribe<EngineUpdateEvent>(HandleFrame, onlyFreshInvoke: true);
        State = LoadState.Loading;
    }

    /// <summary>Decodes the bytes into the holder's type, and ends the load.</summary>
    /// <param name="address">Named in the report if decoding fails.</param>
    protected void Finish(byte[] bytes, string address)
    {
        var usable = ReadVersion(bytes, File.args.fileUrl) && File.Fill(bytes);
        if (usable)
            SaveBytesForCache(bytes);
        Finish(usable, address);
    }

    protected void Finish(AssetBundle? bundle, string address) => Finish(File.Fill(bundle), address);

    /// <summary>Ends the load as failed. The holder has no content then.</summary>
    protected void Fail(
        string message, string address, Exception? exception = null, string key = ExcMap.HTTP_UNABLE_TO_DOWNLOAD_FILE)
    {
        ErrorMessage = message;
        if (!File.args.silent && !File.args.errorless)
            Exc.Report(key, context: message, data: address, exc: exception);
        InvokeLoaded(LoadState.Errored);
    }

    protected void InvokeLoaded(LoadState state)
    {
        StopPolling();
        if (Done || IsFinished)
            return;
        State = state;
        endedAt_ = EngineEventInfo.unscaledTime;
        Done = true;
        Loaded.SafeInvoke();
        Complete();
    }

    private void Finish(bool usable, string address)
    {
        if (usable)
        {
            InvokeLoaded(LoadState.Loaded);
            return;
        }

        OnUnusable();
        Fail("file is damaged or something else", address);
    }

    private void HandleFrame()
    {
        if (sleepFrames_ > 0)
            sleepFrames_--;
        else
            Guard(EngineUpdate);
    }

    /// <summary>Runs a step and ends the load if it throws, because queues wait for it.</summary>
    private void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            Fail(exception.Message, File.args.fileUrl, exception);
        }
    }

    private void StopPolling()
    {
        subscription_?.Dispose();
        subscription_ = null;
    }
}
