namespace ExceptionsModule;

/// <summary>Rate-limits error uploads: the first ones pass, and then about one in fifteen seconds.</summary>
public sealed class ErrorSender : SharedObjectWithDisposeFlagCheck
{
    private const int TimeoutSeconds = 15;

    private IExceptionsReporter reporter_ = null!;
    private double lastTimeSent_;
    private bool lastTimeWasError_;

    public static int GetTimeout() => TimeoutSeconds;

    public void TryReport(ExceptionArgs report)
    {
        // Asked first: what is not uploaded must not hold up what follows.
        if (!reporter_.Accepts(report))
            return;

        var isByPlayer = report.key == ExcMap.USER_REPORT_ISSUE;
        var isError = report.GetLogType() == LogKind.Error;
        var now = Time.RealSinceStart;
        if (!isByPlayer && !(isError && !lastTimeWasError_) && lastTimeSent_ > 0 && now - lastTimeSent_ <= TimeoutSeconds)
            return;

        LastSessionReporterSettings.IsErrorReportRequired = true;
        lastTimeWasError_ = isError;
        lastTimeSent_ = now;
        reporter_.Report(report, Complete);
    }

    protected override void Initialize() => reporter_ = GetSharedObject<IExceptionsReporter>();

    private static void Complete()
    {
        LastSessionReporterSettings.IsErrorReportRequired = false;
        if (Log.FileTarget is { } file)
            LastSessionReporterSettings.LastLogsFilename = file.FilePath;
    }
}
