using System.Runtime.ExceptionServices;

/// <summary>Lets every step of a clean-up run, even if one throws, and rethrows the first exception at the end.</summary>
internal struct FirstFailure
{
    private ExceptionDispatchInfo? first_;

    public void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            first_ ??= ExceptionDispatchInfo.Capture(exception);
        }
    }

    public void Dispose(IDisposable disposable)
    {
        try
        {
            disposable.Dispose();
        }
        catch (Exception exception)
        {
            first_ ??= ExceptionDispatchInfo.Capture(exception);
        }
    }

    public readonly void Rethrow() => first_?.Throw();
}
