using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObrelEngine;

/// <summary>
/// Work on the tables that may run on a background thread; the main thread must not read content meanwhile. Whatever happens there, the
/// task completes on the main thread, unless it was disposed.
/// </summary>
public abstract class ParseContentTask : AsynchronousTask, IDisposable
{
    private readonly CancellationTokenSource cancellation_ = new();

    private static bool IsSynchronous =>
        !DeployLoaderDeveloperSettings.asyncDeployParsing && (DeployLoaderDeveloperSettings.syncDeployParsing || FilesLoadingSettings.SyncLoading);

    public override void Start()
    {
        if (IsSynchronous)
            Finish(Perform());
        else
            PerformInBackground();
    }

    public void Dispose() => cancellation_.Cancel();

    /// <summary>Does the work. It may run on a background thread, so it must touch neither the engine nor services.</summary>
    protected abstract void Parse(CancellationToken cancellation);

    /// <summary>Reports a failure. Called on the main thread.</summary>
    /// <param name="data">What the report shall name.</param>
    protected virtual void HandleFailure(Exception failure, object? data = null) =>
        Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, "error parsing " + GetType().FullName, data: data, exc: failure);

    private async void PerformInBackground()
    {
        var failure = await Background.Run(Perform);
        if (!cancellation_.IsCancellationRequested)
            Finish(failure);
    }

    private Exception? Perform()
    {
        try
        {
            cancellation_.Token.ThrowIfCancellationRequested();
            Parse(cancellation_.Token);
            return null;
        }
        catch (Exception failure)
        {
            return failure;
        }
    }

    private void Finish(Exception? failure)
    {
        if (failure is not null)
            HandleFailure(failure);
        Complete();
    }
}
