namespace Shop;

public sealed class UniversalPurchaseButtonLocalization
{
    public string pricePrefix = "";
    public string commonLabel = "";

    /// <summary>For a price that holds no money; <see cref="commonLabel"/> when there is none.</summary>
    public string? freeLabel;
    public string adsLabel = "";
    public string forTicketsLabel = "";
}
