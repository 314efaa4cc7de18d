using Statistics;
using StatisticsModule;

namespace UniversalStatistics;

/// <summary>A completed purchase for real money.</summary>
public sealed class IapStatisticsArgs : IEventArguments
{
    internal const string Name = "iap";
    internal const string ValidationTokenCode = "sp3";

    /// <summary>The number of purchases that the player has made, this one included.</summary>
    public int payments { get; set; }

    public string? itemId { get; set; }

    /// <summary>The ISO code of the currency.</summary>
    public string? currency { get; set; }

    /// <summary>The store's proof of the purchase. The server needs it; the log must not show it.</summary>
    public string? validationToken { get; set; }

    public string? orderId { get; set; }

    /// <summary>The price in that currency.</summary>
    public float amount { get; set; }

    public string GetName() => Name;

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "payments"] = payments,
        [codeName ? "sp1" : "item_id"] = itemId,
        [codeName ? "sp2" : "currency"] = currency,
        [codeName ? ValidationTokenCode : StatisticsUtils.ValidationTokenKey] = validationToken,
        [codeName ? "sp4" : "order_id"] = orderId,
        [codeName ? "fp1" : "amount"] = amount,
    };
}
