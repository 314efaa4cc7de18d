/*
 * Carries the two values of an opened notification.
 */
using StatisticsModule;

namespace UniversalStatistics;

/// <summary>The player has opened a notification.</summary>
public sealed class PushStatisticsArgs : IEventArguments
{
    public int timeToOpen { get; set; }

    public string? pushId { get; set; }

    public string GetName() => "push";

    /// <summary>
    /// The number goes under an "ip" code and the string under an "sp" code.
    /// </summary>
    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "time_to_open"] = timeToOpen,
        [codeName ? "sp1" : "push_id"] = pushId,
    };
}
