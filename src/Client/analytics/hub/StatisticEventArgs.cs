namespace StatisticsModule;

/// <summary>One event on its way through the hub.</summary>
public struct StatisticEventArgs
{
    /// <summary>The id of its row in the table "stat_events".</summary>
    public int code;

    /// <summary>If not empty, replaces the row's name, and the id as the key of a once-only event.</summary>
    public string? customEventName;

    /// <summary>The event's own parameters, with readable names as keys. The hub adds those of <see cref="eventArguments"/>.</summary>
    public Dictionary<string, object?>? eventParams;

    /// <summary>The base parameters, which describe player, device and moment. Filled by the hub.</summary>
    public Dictionary<string, object?>? baseParams;

    /// <summary>When true, the event is sent only once for each installation.</summary>
    public bool impossibleToSendTwice;
    public IEventArguments? eventArguments;
}
