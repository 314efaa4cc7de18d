/*
 * Carries the status and period end of a subscription as plain strings.
 */
using StatisticsModule;

namespace UniversalStatistics;

/// <summary>The state of a subscription.</summary>
public sealed class SubscriptionStatisticsArgs : IEventArguments
{
    public string? status { get; set; }

    public string? subPeriodEnd { get; set; }

    public string GetName() => "subscription";

    /// <summary>
    /// A property that was not set stays in the result, as a null value.
    /// </summary>
    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "sp1" : "status"] = status,
        [codeName ? "sp2" : "sub_period_end"] = subPeriodEnd,
    };
}
