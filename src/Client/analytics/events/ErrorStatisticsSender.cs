using ExceptionsModule;

namespace UniversalStatistics;

/// <summary>
/// Turns an error report into an event. Its handler is deliberately not attached: the hub reports warnings of its own
/// while it sends, and these would come back to it as further events.
/// </summary>
public sealed class ErrorStatisticsSender : ContextInstance
{
    private ExceptionsManager? exceptionsManager_;

    public void HandleExceptionReceived(ExceptionArgs args) => GetSharedObject<UniversalStatistics>().SendError(args.title);

    protected override void OnInit() => exceptionsManager_ = GetSharedObject<ExceptionsManager>(allowLazy: false);

    protected override void OnDispose() => exceptionsManager_?.ExceptionReceived -= HandleExceptionReceived;
}
