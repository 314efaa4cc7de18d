using ObrelEngine.Infrastructure;

namespace Purchasing;

/// <summary>Starts the engine's online services. It completes whether or not they start: the store reports its own failure.</summary>
public sealed class InitEngineServicesTask : AsynchronousTask
{
    public override async void Start()
    {
        try
        {
            var environment = CompileConstants.CONTENT_TYPE;
            await OnlineServices.Initialize(string.IsNullOrWhiteSpace(environment) ? CompileConstants.CONTENT_RELEASE : environment);
        }
        catch (Exception exception)
        {
            StoreReports.Report(ExcMap.RUNTIME_WARNING, exception.Message);
        }

        Complete();
    }
}
