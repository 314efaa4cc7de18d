namespace Statistics;

/// <summary>What the game needs of a service for analytics and crash reports.</summary>
public interface IAnalyticsSdk
{
    SdkLogLevel LogLevel { get; set; }

    /// <summary>Checks what the SDK needs of the device, and fixes it where it can. May end on any thread.</summary>
    Task<DependencyStatus> CheckDependencies();

    /// <param name="parameters">A name may occur more than once.</param>
    void LogEvent(string name, IReadOnlyList<(string Name, string Value)> parameters);

    /// <summary>Adds a line to the crash reporter's log.</summary>
    void LogCrashMessage(string message);

    /// <summary>Tells the crash reporter of an error that the game has survived.</summary>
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
