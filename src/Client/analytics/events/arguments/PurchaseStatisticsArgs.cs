/*
 * Carries the four strings of one purchase and lists them under either set of keys.
 */
using StatisticsModule;

namespace UniversalStatistics;

/// <summary>A purchase for the game's own money.</summary>
public sealed class PurchaseStatisticsArgs : IEventArguments
{
    public string? orderId { get; set; }

    public string? itemId { get; set; }

    public string? category { get; set; }

    public string? resourceName { get; set; }

    public string GetName() => "purchase";

    /// <summary>
    /// Builds a new dictionary at each call: an orderId of "A1" is under "sp1" when codeName is
    /// true, else under "order_id".
    /// </summary>
    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "sp1" : "order_id"] = orderId,
        [codeName ? "sp2" : "item_id"] = itemId,
        [codeName ? "sp3" : "category"] = category,
        [codeName ? "sp4" : "resource_name"] = resourceName,
    };
}
