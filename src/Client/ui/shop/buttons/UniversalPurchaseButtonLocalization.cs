namespace Shop;

public sealed class UniversalPurchaseButtonLocalization
{
    public string pricePrefix = "";
    public string commonLabel = "";

    /// <summary>The label for a free item. When null, {commonLabel} is used.</summary>
    public string? freeLabel;
    public string adsLabel = "";
    public string forTicketsLabel = "";
}
