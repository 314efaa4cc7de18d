namespace Purchasing;

/// <summary>
/// Formats the store's objects for the log; null gives an empty string. The texts never hold a receipt's content or a whole
/// transaction id: either can serve as proof of the purchase.
/// </summary>
public static class StoreFormatter
{
    public static bool showDebugText = true;

    public static string ToString(StoreProduct? product) => product is null
        ? ""
        : $"{ToString(product.Metadata)}\n{ToString(product.Definition, shortVersion: false)}\n"
            + $"{product.IsAvailable} {!string.IsNullOrEmpty(product.Receipt)} {LogSecrets.LastFour(product.TransactionId)}";

    public static string ToString(ProductMetadata? metadata) => metadata is null
        ? ""
        : $"{metadata.Title} / {metadata.CurrencyCode} {metadata.Price}" + (showDebugText ? $" / {metadata.PriceText}\n{metadata.Description}" : "");

    public static string ToString(ProductDefinition? definition, bool shortVersion) =>
        definition is null ? ""
        : shortVersion ? $"{definition.StoreId}, {definition.Type}, enabled: {definition.IsEnabled}"
        : $"{definition.Id} ({definition.StoreId}), {definition.Type}, enabled: {definition.IsEnabled}\n"
            + string.Join('\n', definition.Payouts.Select(ToString));

    public static string ToString(Payout? payout) =>
        payout is null ? "" : $"{payout.Kind} ({payout.KindText}) {payout.Subtype}, {payout.Data}, {payout.Quantity}";

    public static string ToShortString(StoreProduct? product) =>
        product is null ? "" : $"{ToString(product.Definition, shortVersion: true)} {product.IsAvailable}";

    public static string GetTitle(StoreProduct? product) => product?.Metadata?.Title ?? "";

    [ResetsStatics]
    private static void ResetStatics() => showDebugText = true;
}
