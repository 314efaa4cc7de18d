using StatisticsModule;

namespace UniversalGameStatistics;

/// <summary>A change of the player's money.</summary>
public sealed class ResourceStatisticsArgs : IEventArguments
{
    /// <summary>The change; negative when money was spent.</summary>
    public int amount { get; set; }

    /// <summary>The balance before the change.</summary>
    public int initialBalance { get; set; }

    /// <summary>The name of the currency.</summary>
    public string? name { get; set; }

    /// <summary>The number of the event that led to the change.</summary>
    public string? causingEventId { get; set; }

    public string GetName() => "resource";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "amount"] = amount,
        [codeName ? "ip2" : "initial_balance"] = initialBalance,
        [codeName ? "sp1" : "name"] = name,
        [codeName ? "sp2" : "causing_event_id"] = causingEventId,
    };
}
