namespace Purchasing;

/// <summary>One product of the store, as the shop and the analytics see it.</summary>
public interface IProductHolder
{
    /// <summary>The price as the store formats it.</summary>
    string localizedPriceString { get; }

    decimal localizedPrice { get; }

    string localizedTitle { get; }

    string storeSpecificId { get; }

    string isoCurrencyCode { get; }

    /// <summary>The id of the in-app row for the current market.</summary>
    string productId { get; }

    /// <summary>The transaction id of the product's latest delivery; null before the first.</summary>
    string? transactionID { get; }

    /// <summary>The proof of payment, a JSON text. Never write it to a log.</summary>
    string? receipt { get; }

    /// <summary>True for a placeholder of a product that the store has not loaded.</summary>
    bool isStub { get; }

    /// <param name="purchaseAction">Gets the product id and <paramref name="eventId"/>.</param>
    void Purchase(Action<string, string> purchaseAction, string eventId);
}
