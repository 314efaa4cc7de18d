namespace Statistics;

/// <summary>The interface to a service for analytics and crash reports.</summary>
public interface IAnalyticsSdk
{
    SdkLogLevel LogLevel { get; set; }

    /// <summary>Checks the SDK's dependencies on the device, and fixes them where it can. The task may complete on any thread.</summary>
    Task<DependencyStatus> CheckDependencies();

    /// <param name="parameters">A name may occur more than once.</param>
    void LogEvent(string name, IReadOnlyList<(string Name, string Value)> parameters);

    /// <summary>Adds a line to the crash reporter's log.</summary>
    void LogCrashMessage(string message);

    /// <summary>Reports a non-fatal exception to the crash reporter.</summary>
    void LogCrashException(Exception exception);
}

public enum DependencyStatus
{
    Available,
    Unavailable,
}

/// <summary>How much the SDK writes to the log, from most to least.</summary>
public enum SdkLogLevel
{
    Debug,
    Info,
    Assert,
}
