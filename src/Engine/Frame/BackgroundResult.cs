namespace Quarn.Engine;

/// <summary>The task of some background work, which ends in the Delivery stage after the work did.</summary>
internal sealed class BackgroundResult<T>
{
    private readonly TaskCompletionSource<T> source = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task<T> Task => source.Task;

    /// <summary>Runs the work here and now. Answers its failure, which the task carries, too.</summary>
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
