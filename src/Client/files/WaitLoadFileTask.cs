namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Ends with the load of a file, also when that fails or is given up.</summary>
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
