/// <summary>The state of error reporting that is kept for the next run. Each write is saved at once, since a crash may follow.</summary>
public static class LastSessionReporterSettings
{
    private const string IsErrorReportRequiredKey = nameof(IsErrorReportRequiredKey);
    private const string LastLogsFilenameKey = nameof(LastLogsFilenameKey);
    private const string LastUserIdKey = nameof(LastUserIdKey);

    /// <summary>An upload has started and not ended.</summary>
    public static bool IsErrorReportRequired
    {
        get => Preferences.GetInt(IsErrorReportRequiredKey) != 0;
        set => Write(Preferences.SetInt, IsErrorReportRequiredKey, value ? 1 : 0);
    }

    public static string LastLogsFilename
    {
        get => Preferences.GetString(LastLogsFilenameKey);
        set => Write(Preferences.SetString, LastLogsFilenameKey, value);
    }

    public static int LastUserId
    {
        get => Preferences.GetInt(LastUserIdKey);
        set => Write(Preferences.SetInt, LastUserIdKey, value);
    }

    private static void Write<T>(Action<string, T> set, string key, T value)
    {
        set(key, value);
        Preferences.StartSaving();
    }
}
