namespace Statistics;

/// <summary>The names of the base parameters, which every event carries.</summary>
public static class StatisticsConstants
{
    /// <summary>Known to the collector, but never filled by the hub.</summary>
    public const string Project = "project";
    public const string EventName = "event_name";
    public const string CommandId = "event_id";
    public const string DeviceID = "device_id";
    public const string EventTimestamp = "event_ts";
    public const string AccountRegistrationTimestamp = "acc_reg_ts";
    public const string AccountProgress = "acc_progress";
    public const string Geo = "geo";
    public const string ClientVersion = "client_ver";
    public const string Platform = "platform";
    public const string Language = "language";
    public const string Device = "device";
    public const string SessionId = "session_id";
    public const string CurrentScreen = "current_screen";
    public const string PreviousScreen = "previous_screen";
    public const string AbTest = "ab_id";
}
