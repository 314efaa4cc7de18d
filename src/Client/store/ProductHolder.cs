namespace Purchasing;

/// <summary>A live view of one of the store's products. It copies nothing, so an old holder shows the latest transaction, too.</summary>
public sealed class ProductHolder(StoreProduct product) : IProductHolder
{
    public string localizedPriceString => product.Metadata?.PriceText ?? "";

    public decimal localizedPrice => product.Metadata?.Price ?? 0;

    public string localizedTitle => product.Metadata?.Title ?? "";

    public string storeSpecificId => product.Definition.StoreId;

    public string isoCurrencyCode => product.Metadata?.CurrencyCode ?? "";

    public string productId => product.Definition.Id;

    public string? transactionID => product.TransactionId;

    public string? receipt => product.Receipt;

    public bool isStub => false;

    public void Purchase(Action<string, string> purchaseAction, string eventId) => purchaseAction(productId, eventId);
}
