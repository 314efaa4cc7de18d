namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Collects the files that its context and its descendants request, until it is told to stop, and completes when all those loads have
/// ended.
/// </summary>
public sealed class FilesManagerObserverTask : AsynchronousTask, ILoadTask
{
    private EventSubscription? observing_;
    private int loading_;

    public override void Start() => observing_ = context.events.Subscribe<FileAdded>(HandleAdded);

    public void StopObserve()
    {
        observing_?.Dispose();
        observing_ = null;
        TryComplete();
    }

    private void HandleAdded()
    {
        var load = FileAdded.file!.FileTask;
        if (load.IsFinished)
            return;
        loading_++;
        load.Completed += HandleEnded;
    }

    private void HandleEnded(ITask load)
    {
        load.Completed -= HandleEnded;
        loading_--;
        TryComplete();
    }

    private void TryComplete()
    {
        if (observing_ is null && loading_ == 0)
            Complete();
    }
}
