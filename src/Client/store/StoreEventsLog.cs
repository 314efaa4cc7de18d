/*
 * Writes to the log and to StoreReports, and changes no state itself. StoreListener calls in here
 * before it clears ShowInitializationErrors.Flag, and that order matters: IgnoreCheck reads the
 * flag to choose the key of a start failure's report, so an earlier reset would select the skip
 * key each time.
 */
namespace Purchasing;

/// <summary>Turns the store's callbacks into log lines and error reports.</summary>
public static class StoreEventsLog
{
    public static void OnStoreInitialized(StoreConnection? controller, IStoreExtensions? extensions)
    {
        Log.Purchases("StoreListener Initialized {0} {1}", controller is not null, extensions is not null);
        if (controller is null)
            StoreReports.Report(IgnoreCheck(
                ExcMap.STORE_INITIALIZATION_FAILURE_NOINFO, ExcMap.STORE_INITIALIZATION_FAILURE_HIDDEN,
                "StoreListener.OnInitialized controller is null", null, null));
        // Only a warning, as purchases need just the controller; StoreWrapper.Restore, however,
        // answers false without extensions.
        if (extensions is null)
            StoreReports.Report(ExcMap.RUNTIME_WARNING, "StoreListener.OnInitialized extensions is null");
    }

    /// <summary>
    /// The title is null, so with the flag off IgnoreCheck puts the "Payment system error" text in
    /// both message and data; with it on, data holds the bare reason.
    /// </summary>
    public static void OnStoreInitializeFailed(StoreStartFailure reason) => StoreReports.Report(IgnoreCheck(
        ExcMap.STORE_INITIALIZATION_FAILURE, ExcMap.STORE_INITIALIZATION_FAILURE_REASON, null, $"Payment system error: {reason}", reason));

    public static void OnProcessingPurchase(StoreProduct product) => Log.Purchases("ProcessPurchase {0}", StoreFormatter.ToString(product));

    public static void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason)
    {
        // The player's own choice is no error; StoreListener still raises PurchaseFailed for it.
        if (reason == PurchaseFailure.UserCancelled)
            return;
        var text = $"{reason} {StoreFormatter.GetTitle(product)}";
        StoreReports.Report(new ExceptionArgs(ExcMap.PAYMENT_FAILURE_HIDDEN) { message = text, data = text });
    }

    /// <summary>
    /// Builds an error report with the key <paramref name="id"/> while a purchase is in progress, and otherwise with <paramref name="skipId"/>.
    /// </summary>
    public static ExceptionArgs IgnoreCheck(string id, string skipId, string? title, string? message, object? data) =>
        ShowInitializationErrors.Flag
            ? new ExceptionArgs(id, title) { message = message, data = data }
            : new ExceptionArgs(skipId) { message = title ?? message, data = title ?? message };
}
