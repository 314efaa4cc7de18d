using StatisticsModule;

namespace UniversalStatistics;

/// <summary>A stage of a purchase for real money.</summary>
public sealed class IapProcessingStatisticsArgs : IEventArguments
{
    public string? itemId { get; set; }

    /// <summary>The ISO code of the currency.</summary>
    public string? currency { get; set; }

    /// <summary>"start", "complete" or "canceled".</summary>
    public string? status { get; set; }

    /// <summary>The price in that currency.</summary>
    public float amount { get; set; }

    public string GetName() => "iap_processing";

    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "sp1" : "item_id"] = itemId,
        [codeName ? "sp2" : "currency"] = currency,
        [codeName ? "sp3" : "status"] = status,
        [codeName ? "fp1" : "amount"] = amount,
    };
}
