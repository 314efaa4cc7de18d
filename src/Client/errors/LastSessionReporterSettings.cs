/// <summary>What the next run may want to know of this one's reports.</summary>
public static class LastSessionReporterSettings
{
    private const string IsErrorReportRequiredKey = nameof(IsErrorReportRequiredKey);
    private const string LastLogsFilenameKey = nameof(LastLogsFilenameKey);
    private const string LastUserIdKey = nameof(LastUserIdKey);

    /// <summary>An upload has started and not ended.</summary>
    public static bool IsErrorReportRequired
    {
        get => Preferences.GetInt(IsErrorReportRequiredKey) != 0;
        set => Preferences.SetInt(IsErrorReportRequiredKey, value ? 1 : 0);
    }

    public static string LastLogsFilename
    {
        get => Preferences.GetString(LastLogsFilenameKey);
        set => Preferences.SetString(LastLogsFilenameKey, value);
    }

    public static int LastUserId
    {
        get => Preferences.GetInt(LastUserIdKey);
        set => Preferences.SetInt(LastUserIdKey, value);
    }
}
