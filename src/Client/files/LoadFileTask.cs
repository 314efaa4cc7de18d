using System.Text;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Fills one <see cref="FileHolder"/>. Several queues may hold the same task: the first one starts it, the others wait
/// with it or pass over it. It ends once, loaded, failed or given up. Not disposable: the first queue to finish it would
/// dispose it for the others.
/// </summary>
public abstract class LoadFileTask : AsynchronousTask, IFinishableTask
{
    /// <summary>So many bytes of a bundle tell its format's version, which stands at their end.</summary>
    internal const int VersionEnd = 24;

    private const int slowFrames = 60;

    private EventSubscription? subscription_;
    private float startedAt_;
    private float endedAt_;
    private int sleepFrames_ = FilesDeveloperSettings.slowFileLoading ? slowFrames : 0;
    private bool started_;

    protected LoadFileTask(FileHolder file, FilesManagerModel model)
    {
        File = file;
        Model = model;
        file.SetFileGetter(this);
    }

    public event Action? Started;

    /// <summary>The load is over, and the holder has what there is.</summary>
    public event Action? Loaded;

    public FileHolder File { get; }

    /// <summary>No callback has run yet when this becomes true: whoever asks for the file from now on is served at once.</summary>
    public bool Done { get; private set; }

    public bool IsFinished => IsCompleted;

    public string? ErrorMessage { get; private set; }

    public LoadState State { get; private set; }

    /// <summary>In seconds; 0 before the end.</summary>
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

    /// <summary>Continues a load that was stopped.</summary>
    public void ReSubscribe()
    {
        Unsubscribe();
        SubscribeToEngineUpdate();
    }

    /// <summary>Stops the load for now.</summary>
    public void Unsubscribe()
    {
        StopPolling();
        State = LoadState.Stopped;
    }

    /// <summary>Gives the load up. What it has put into the holder belongs to the holder.</summary>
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

    public override string ToString() => $"{GetType().Name} for {File.args.fileUrl}";

    protected abstract void OnStart();

    /// <summary>Runs in each frame while the load is subscribed.</summary>
    protected virtual void EngineUpdate()
    {
    }

    /// <summary>Lets go of what the load was using.</summary>
    protected virtual void OnUnload()
    {
    }

    /// <summary>The file is there, but damaged or something else. Nobody has been told yet.</summary>
    protected virtual void OnUnusable()
    {
    }

    /// <summary>
    /// Polls with the shared services and not with the context that asked: that one may end while others wait for the file.
    /// </summary>
    protected void SubscribeToEngineUpdate()
    {
        subscription_ = Model.context.events.Subscribe<EngineUpdateEvent>(HandleFrame);
        State = LoadState.Loading;
    }

    /// <summary>Makes of the bytes what the holder is for, and ends the load.</summary>
    /// <param name="address">For the report if nothing comes of them.</param>
    protected void Finish(byte[] bytes, string address)
    {
        var usable = ReadVersion(bytes, File.args.fileUrl) && File.Fill(bytes);
        if (usable && File.args.writeCacheByDefault)
            File.bytesForCache = bytes;
        Finish(usable, address);
    }

    protected void Finish(AssetBundle? bundle, string address) => Finish(File.Fill(bundle), address);

    /// <summary>Ends the load. The holder has no content then.</summary>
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

    /// <summary>Whatever goes wrong, the load ends: queues wait for it.</summary>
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
