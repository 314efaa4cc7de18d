/// <summary>The kinds of sinks that take log lines.</summary>
public enum LogTargetType
{
    File = 0,
    LoopFile = 1,
    WriteOnFocusFile = 2,
    FullConsoleSync = 3,
    ErrorOnlyConsole = 4,
    CrashlyticsLog = 5,
}
