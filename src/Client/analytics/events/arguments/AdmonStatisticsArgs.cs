using StatisticsModule;

namespace UniversalStatistics;

/// <summary>An ad has been opened or completed.</summary>
public sealed class AdmonStatisticsArgs : IEventArguments
{
    /// <summary>The number of ads the player has completed, this one included.</summary>
    public int quantity { get; set; }

    /// <summary>1 for a completed ad, 0 for one that has been opened.</summary>
    public int completionFlag { get; set; }

    /// <summary>The name of the ad unit.</summary>
    public string? format { get; set; }

    public string? rewardType { get; set; }

    public string? rewardName { get; set; }

    public string GetName() => "admon";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "quantity"] = quantity,
        [codeName ? "ip2" : "completion_flag"] = completionFlag,
        [codeName ? "sp1" : "format"] = format,
        [codeName ? "sp3" : "reward_type"] = rewardType,
        [codeName ? "sp4" : "reward_name"] = rewardName,
    };
}
