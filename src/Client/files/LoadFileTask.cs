namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Fills one <see cref="FileHolder"/>. Several queues may hold the same task: the first one starts it, the others wait
/// with it or pass over it. It ends once, loaded, failed or given up, and nobody disposes it.
/// </summary>
public abstract class LoadFileTask : AsynchronousTask, IFinishableTask
{
    /// <summary>Where the manager that asked may end, this bus goes on: other queues wait for the file, too.</summary>
    private readonly GlobalEventsController frames_;
    private EventSubscription? subscription_;
    private float startedAt_;
    private float endedAt_;
    private bool started_;

    protected LoadFileTask(FileHolder file, FilesManagerModel model)
    {
        File = file;
        frames_ = model.context.events;
        file.SetFileGetter(this);
    }

    public event Action? Started;

    /// <summary>The load is over, and the holder has what there is.</summary>
    public event Action? Loaded;

    public FileHolder File { get; }

    public bool Done { get; private set; }

    public bool IsFinished => IsCompleted;

    public string? ErrorMessage { get; protected set; }

    public LoadState State { get; protected set; }

    /// <summary>In seconds; 0 before the end.</summary>
    public float LoadingDuration => Done ? endedAt_ - startedAt_ : 0;

    public override void Start()
    {
        if (IsFinished)
            return;
        if (!started_)
        {
            started_ = true;
            OnStart();
        }
        else if (State == LoadState.Stopped)
        {
            ReSubscribe();
        }
    }

    /// <summary>Continues a load that was stopped.</summary>
    public virtual void ReSubscribe()
    {
        Unsubscribe();
        SubscribeToEngineUpdate();
    }

    public void SubscribeToEngineUpdate()
    {
        subscription_ = frames_.Subscribe<EngineUpdateEvent>(EngineUpdate);
        State = LoadState.Loading;
    }

    /// <summary>Stops the load for now.</summary>
    public void Unsubscribe()
    {
        subscription_?.Dispose();
        subscription_ = null;
        State = LoadState.Stopped;
    }

    /// <summary>Gives the load up. What it has put into the holder belongs to the holder.</summary>
    public void Unload()
    {
        if (State == LoadState.Unloaded)
            return;
        Unsubscribe();
        OnUnload();
        State = LoadState.Unloaded;

        // A load that is just telling its end completes after that.
        if (!Done)
            Complete();
    }

    public override string ToString() => $"{GetType().Name} for {File.args.fileUrl}";

    protected abstract void OnStart();

    protected abstract void EngineUpdate();

    /// <summary>Lets go of what the load was using.</summary>
    protected virtual void OnUnload()
    {
    }

    protected void InvokeStarted()
    {
        startedAt_ = EngineEventInfo.unscaledTime;
        Started.SafeInvoke();
    }

    /// <summary>Ends the load. Whoever asks for the file from now on is served at once, callbacks of this very end included.</summary>
    protected void InvokeLoaded()
    {
        if (Done || IsFinished)
            return;
        endedAt_ = EngineEventInfo.unscaledTime;
        Done = true;
        Loaded.SafeInvoke();
        Complete();
    }
}
