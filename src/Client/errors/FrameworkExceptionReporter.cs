namespace ExceptionsModule;

/// <summary>Hands processed error reports on for upload.</summary>
public sealed class FrameworkExceptionReporter : SharedObjectWithDisposeFlagCheck
{
    private ExceptionsManager exceptionsManager_ = null!;
    private ErrorSender sender_ = null!;

    protected override void Initialize()
    {
        sender_ = GetSharedObject<ErrorSender>();
        exceptionsManager_ = GetSharedObject<ExceptionsManager>();
        exceptionsManager_.ExceptionReceived += Send;
    }

    protected override void DisposeIfInitialized() => exceptionsManager_.ExceptionReceived -= Send;

    private void Send(ExceptionArgs report)
    {
        if (CompileConstants.EDITOR && report.key != ExcMap.USER_REPORT_ISSUE && !ErrorReporterDeveloperSettings.reportErrorsInEditor)
            return;
        if (report.debug || report.GetLogType() == LogKind.Log)
            return;

        report.attachLog = true;
        sender_.TryReport(report);
    }
}
