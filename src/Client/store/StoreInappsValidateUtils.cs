namespace Purchasing;

/// <summary>The price texts of the shop, and the comparison of the store's catalogue with ours.</summary>
public static class StoreInappsValidateUtils
{
    public static string GetProductLocalizedPrice(IProductHolder product) =>
        SignOf(product) is null ? $"{product.localizedPrice} {product.isoCurrencyCode}" : product.localizedPriceString;

    /// <summary>The crossed-out price of a discount, not rounded, with the currency's sign where the store's own text has it.</summary>
    public static string GetProductOldPrice(IProductHolder product, float priceMultiplier)
    {
        var old = product.localizedPrice * (decimal)priceMultiplier;
        if (SignOf(product) is not { } sign)
            return $"{old} {product.isoCurrencyCode}";

        var pieces = product.localizedPriceString.Split('$', '€');
        return string.Join(sign, pieces.Select(piece => piece.Any(char.IsDigit) ? old.ToString() : piece));
    }

    /// <summary>Logs which product ids only the store knows, and which only the configured list.</summary>
    public static void CompareInapps(IReadOnlyCollection<string> pluginProducts, IReadOnlyCollection<string> configProducts, string source)
    {
        var notInPlugin = configProducts.Except(pluginProducts).ToList();
        var notInConfig = pluginProducts.Except(configProducts).ToList();
        if (notInPlugin.Count == 0 && notInConfig.Count == 0)
        {
            Log.Purchases("Inapp Compare {0} Successful", source);
            return;
        }

        Log.Warning(
            "{0}",
            $"Inapp Compare failed:{source} pluginProductsCount:{pluginProducts.Count} configProducts.Count:{configProducts.Count} "
            + $"notInPluginCount:{notInPlugin.Count} notInConfigCount:{notInConfig.Count} : "
            + Lines("Not in plugin:", notInPlugin) + Lines("Not in config:", notInConfig));
    }

    private static string Lines(string heading, List<string> ids) =>
        ids.Count == 0 ? "" : string.Concat(ids.Prepend(heading).Select(line => "\n " + line));

    private static string? SignOf(IProductHolder product) => product.isoCurrencyCode switch
    {
        "USD" => "$",
        "EUR" => "€",
        _ => null,
    };
}
