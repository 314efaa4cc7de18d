/// <summary>Chooses the sinks of <see cref="Log.Init"/>.</summary>
[DeveloperSettings(10)]
public static class LogTargets
{
    public static bool errorsOnlyConsole;
    public static bool file;
    public static bool fullConsoleAsyncNoStack;
    public static bool fullConsoleAsyncStack;
    public static bool fullConsoleSync;
    public static bool loopFile;
    public static bool writeOnFocusFile;
    public static bool largeMessagesBuffer;

    /// <summary>
    /// True as soon as one sink flag is set. largeMessagesBuffer is left out of the check, so
    /// turning on only that flag still counts as having no settings.
    /// </summary>
    public static bool HasSettings() =>
        errorsOnlyConsole || file || fullConsoleAsyncNoStack || fullConsoleAsyncStack || fullConsoleSync || loopFile
        || writeOnFocusFile;
}
