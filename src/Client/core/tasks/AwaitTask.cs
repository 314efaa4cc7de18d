namespace ObrelEngine.Infrastructure;

/// <summary>Waits until some asynchronous work has ended, well or badly.</summary>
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
