using StatisticsModule;

namespace UniversalStatistics;

/// <summary>A session that begins, or one that has ended.</summary>
public sealed class SessionStatisticsArgs : IEventArguments, IEventArgumentsTimeStamp
{
    public int timestamp { get; set; }

    /// <summary>In seconds.</summary>
    public int duration { get; set; }

    /// <summary>1 for a session that begins, 0 for one that has ended.</summary>
    public int active { get; set; }

    public string GetName() => "session";

    public Dictionary<string, object?> GetArguments(bool codeName)
    {
        // The collector has no column for the timestamp: it takes it as the time of the event.
        Dictionary<string, object?> arguments = codeName ? [] : new() { ["timestamp"] = timestamp };
        arguments[codeName ? "ip1" : "duration"] = duration;
        arguments[codeName ? "ip2" : "active"] = active;
        return arguments;
    }
}
