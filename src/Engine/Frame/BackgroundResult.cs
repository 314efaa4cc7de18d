namespace Quarn.Engine;

/// <summary>The task of some background work. It completes in the first Delivery stage after the work has ended.</summary>
internal sealed class BackgroundResult<T>
{
    private readonly TaskCompletionSource<T> source = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task<T> Task => source.Task;

    /// <summary>Runs the work synchronously. Returns its exception, which the task carries too, or null.</summary>
    public Exception? Settle(Func<T> work)
    {
        try
        {
            T value = work();
            Background.End(() => source.SetResult(value));
            return null;
        }
        catch (Exception failure)
        {
            Background.End(() => source.SetException(failure));
            return failure;
        }
    }
}
