using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using ObrelEngine;
using Purchasing;
using SharedModel;
using ShopConstructor;
using ShopSharedLogic;
using StatisticsModule;
using UIActionsBusModule;
using GameStatistics = UniversalStatistics.UniversalStatistics;

namespace Shop;

/// <summary>
/// Shows a store product's price, starts its purchase and sends the analytics. The shop's purchase listener credits the goods,
/// before the purchase ends here.
/// </summary>
public sealed class InAppPurchaseButtonController : IDisposable
{
    private const string UnknownPrice = "???";

    private readonly Context context_;
    private readonly ActionsBusElement actionsBusElement_;
    private readonly IStoreMediator? storeMediator_;

    /// <summary>The store's product; null if the store did not know it at construction.</summary>
    private readonly IProductHolder? product_;

    public InAppPurchaseButtonController(ShopItemInappsEntry entry, InAppPurchaseButton hierarchy, Context context)
    {
        (Entry, context_) = (entry, context);
        storeMediator_ = context.GetSharedObject<IStoreMediator>(allowLazy: false);
        product_ = FindProduct(storeMediator_, entry);
        actionsBusElement_ = context.GetSharedObject<ActionsBusController>().Register(ShopConstructorUiElement.InappButton, hierarchy.button, ButtonHandler);
        UpdateContent(hierarchy);
    }

    public event Action? PurchaseStarted;

    /// <summary>Raised when the purchase has ended, with or without success. It is raised after <see cref="Dispose"/>, too.</summary>
    public event Action<ShopItemInappsEntry, bool>? PurchaseEvent;

    public ShopItemInappsEntry Entry { get; }

    private string ItemId => Entry.Inapp.Entry!.AdminTitle ?? "";

    /// <summary>
    /// Returns the old price: that of the comparison row, or else a multiple of the row's own. Null if the row has neither, or the store does
    /// not know the product.
    /// </summary>
    public static string? GetOldPrice(IStoreMediator store, ShopItemInappsEntry row)
    {
        if (row.InappToCompare.Id > 0)
            return FindProduct(store, row.InappToCompare.Entry) is { } compared ? StoreInappsValidateUtils.GetProductLocalizedPrice(compared) : null;
        return row.OldPrice > 0 && FindProduct(store, row) is { } own ? StoreInappsValidateUtils.GetProductOldPrice(own, row.OldPrice) : null;
    }

    public void Dispose() => actionsBusElement_.Dispose();

    private static IProductHolder? FindProduct(IStoreMediator? store, ShopItemInappsEntry? row) =>
        store is not null && row?.Inapp.Entry is { } inapp && store.TryGetProduct(inapp, out var product) ? product : null;

    private static string? PayloadOf(string? receipt)
    {
        try
        {
            return JObject.Parse(receipt ?? "").GetValue("Payload", StringComparison.OrdinalIgnoreCase)?.ToString();
        }
        catch (JsonException)
        {
            // The exception's message may quote the receipt, which must stay out of the log.
            Log.Purchases("The receipt is no JSON object");
            return null;
        }
    }

    /// <summary>Runs an analytics call. An exception is reported, and the purchase continues.</summary>
    private static void Guarded(Action send) => send.SafeInvoke();

    private void UpdateContent(InAppPurchaseButton hierarchy)
    {
        hierarchy.priceLabel.Text = product_ is null ? UnknownPrice : StoreInappsValidateUtils.GetProductLocalizedPrice(product_);
        if (hierarchy.oldPriceLabel.OrNone() is not { } label)
            return;
        var oldPrice = product_ is null ? null : GetOldPrice(storeMediator_!, Entry);
        label.Text = oldPrice ?? "";
        label.SceneObject.SetActive(oldPrice is not null);
    }

    private void ButtonHandler()
    {
        if (product_ is not { } product)
            return;
        SendProcessing(product, "start");
        PurchaseStarted.SafeInvoke();
        storeMediator_!.Purchase(Entry.Inapp.Entry!, () => OnSuccess(product), () => OnFail(product));
    }

    private void OnSuccess(IProductHolder product)
    {
        SendProcessing(product, "complete");
        context_.GetSharedObject<ISharedCommandsManager>().Add(new IncrementIapIndexCommand());
        Guarded(() => SendPayment(product));
        Guarded(() => context_.GetSharedObject<StatisticsSender>().SendPurchase(product));
        PurchaseEvent.SafeInvoke(Entry, true);
    }

    private void OnFail(IProductHolder product)
    {
        SendProcessing(product, "canceled");
        PurchaseEvent.SafeInvoke(Entry, false);
    }

    private void SendProcessing(IProductHolder product, string status) =>
        Guarded(() => context_.GetSharedObject<GameStatistics>().SendIapProcessing(ItemId, product.isoCurrencyCode, status, (float)product.localizedPrice));

    private void SendPayment(IProductHolder product)
    {
        var transaction = product.transactionID ?? "";
        var (token, order) = CompileConstants.IOS ? (PayloadOf(product.receipt) ?? transaction, transaction) : (transaction, "");
        var payments = context_.GetSharedObject<ISharedModelManager>().GetNode<UserSharedModel>().IapIndex;
        context_.GetSharedObject<GameStatistics>().SendIap(payments, ItemId, product.isoCurrencyCode, token, order, (float)product.localizedPrice);
    }
}
