namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Waits for a file's load to end, also when that fails or is cancelled.</summary>
public sealed class WaitLoadFileTask(FileHolder file) : AsynchronousTask
{
    public override void Start()
    {
        if (file.FileTask.IsFinished)
            Complete();
        else
            file.FileTask.Completed += HandleEnded;
    }

    private void HandleEnded(ITask task)
    {
        task.Completed -= HandleEnded;
        Complete();
    }
}
