namespace Quarn.Engine;

public enum ProductType { Consumable, NonConsumable, Subscription }

public enum PayoutKind { Other, Currency, Item, Resource }

/// <summary>A description of what a product gives. The store only carries it; crediting is up to the game.</summary>
public sealed record Payout(PayoutKind Kind, string KindText, string Subtype, string Data, double Quantity);

/// <summary>A product that the game asks the store for.</summary>
public sealed record ProductDefinition(string Id, ProductType Type)
{
    /// <summary>The store's own id, where it differs from the game's.</summary>
    public string StoreId { get; init; } = Id;

    /// <summary>A product that is not enabled is never available.</summary>
    public bool IsEnabled { get; init; } = true;

    public IReadOnlyList<Payout> Payouts { get; init; } = [];
}

/// <summary>What the store tells about a product, in the player's language and currency.</summary>
/// <param name="CurrencyCode">ISO 4217, such as "USD".</param>
public sealed record ProductMetadata(string Title, string Description, decimal Price, string PriceText, string CurrencyCode);

/// <summary>One product of a <see cref="StoreConnection"/>. The object stays the same for the life of the connection.</summary>
public sealed class StoreProduct(ProductDefinition definition)
{
    public ProductDefinition Definition { get; } = definition;

    /// <summary>Title, description and price; null for a product that the store does not sell.</summary>
    public ProductMetadata? Metadata { get; internal set; }

    public bool IsAvailable => Definition.IsEnabled && Metadata != null;

    /// <summary>The transaction id of the latest delivery; null before the first.</summary>
    public string? TransactionId { get; internal set; }

    /// <summary>The proof of the latest delivery's payment. Keep it out of logs.</summary>
    public string? Receipt { get; internal set; }
}
