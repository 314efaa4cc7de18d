namespace ObrelEngine.Infrastructure;

/// <summary>Waits for a .NET task to end, whether it succeeds or fails.</summary>
public sealed class AwaitTask(Task work) : AsynchronousTask
{
    public override async void Start()
    {
        try
        {
            await work;
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.TASK_ERROR, ExceptionArgs.TextOf(this), exc: exception);
        }

        Complete();
    }
}
