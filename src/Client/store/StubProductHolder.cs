namespace Purchasing;

/// <summary>The placeholder form of a product: it has a price to show, but cannot be bought.</summary>
public sealed class StubProductHolder(string productId, string localizedPriceString, decimal localizedPrice, string localizedTitle)
    : IProductHolder
{
    public string localizedPriceString { get; } = localizedPriceString;

    public decimal localizedPrice { get; } = localizedPrice;

    public string localizedTitle { get; } = localizedTitle;

    public string storeSpecificId => "";

    public string isoCurrencyCode => "USD";

    public string productId { get; } = productId;

    public string? transactionID => "";

    public string? receipt => "";

    public bool isStub => true;

    public void Purchase(Action<string, string> purchaseAction, string eventId) => Log.Info("Inapp not yet loaded");
}
