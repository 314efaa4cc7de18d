using StatisticsModule;

namespace UniversalStatistics;

/// <summary>A ticket has been spent in place of an ad.</summary>
public sealed class TicketStatisticsArgs : IEventArguments
{
    /// <summary>The tickets that are left.</summary>
    public int balance { get; set; }

    public string? rewardType { get; set; }

    public string? rewardName { get; set; }

    public string GetName() => "ticket";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "balance"] = balance,
        [codeName ? "sp3" : "reward_type"] = rewardType,
        [codeName ? "sp4" : "reward_name"] = rewardName,
    };
}
