/*
 * Checks the price texts of StoreInappsValidateUtils: the current price and the crossed-out old
 * one, which is the price times a multiplier. The product is a plain record, and the culture is
 * set for the two calls because it decides the decimal sign.
 */
using System.Globalization;
using Purchasing;

namespace Quarn.Client.Tests.Store;

public sealed class PriceTextTests
{
    /// <summary>
    /// The old price is not rounded: 4.99 * 1.5 gives 7.485. For pounds the store's text is dropped
    /// in favour of number and currency code.
    /// </summary>
    [Theory]
    [InlineData("en-US", "USD", "0.99", "$0.99", 2, "$0.99", "$1.98")]
    [InlineData("en-US", "USD", "4.99", "$4.99", 1.5f, "$4.99", "$7.485")]
    [InlineData("en-US", "USD", "4.99", "US$4.99", 2, "US$4.99", "US$9.98")]
    [InlineData("de-DE", "EUR", "4.99", "4,99 €", 1.5f, "4,99 €", "7,485€")]
    [InlineData("en-US", "GBP", "5", "£5.00", 2, "5 GBP", "10 GBP")]
    public void PricesKeepTheStoresFormOnlyForDollarsAndEuros(
        string culture, string currency, string price, string storeText, float multiplier, string shown, string crossedOut)
    {
        var product = new Priced(storeText, decimal.Parse(price, CultureInfo.InvariantCulture), currency);
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture);
        var texts = (StoreInappsValidateUtils.GetProductLocalizedPrice(product), StoreInappsValidateUtils.GetProductOldPrice(product, multiplier));
        // Restored before the assertion, so a failed comparison does not leave the culture
        // changed.
        CultureInfo.CurrentCulture = before;
        Assert.Equal((shown, crossedOut), texts);
    }

    /// <summary>
    /// The parameter names match the interface's members, so the record's own properties implement
    /// them.
    /// </summary>
    private sealed record Priced(string localizedPriceString, decimal localizedPrice, string isoCurrencyCode) : IProductHolder
    {
        public string localizedTitle => "";

        public string storeSpecificId => "";

        public string productId => "";

        public string? transactionID => null;

        public string? receipt => null;

        public bool isStub => false;

        public void Purchase(Action<string, string> purchaseAction, string eventId) => throw new NotSupportedException();
    }
}
