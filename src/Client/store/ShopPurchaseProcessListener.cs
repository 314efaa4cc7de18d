using ObrelEngine.Utils;
using Purchasing;
using SaveSystem;
using SharedModel;
using ShopSharedLogic;
using SystemUI;

namespace Shop;

/// <summary>
/// Credits what the store delivers, exactly once. Goods and a delivery key enter the player's state in one command, and the delivery is
/// confirmed to the store only when that state is on disk. A game that is killed at any point in between gets the delivery again, and the key
/// tells whether it is new.
/// </summary>
public sealed class ShopPurchaseProcessListener : DisposableList, IPurchaseProcessListener
{
    private const float SecondsBetweenSaves = 3;

    /// <summary>Transactions that are being credited or saved. A restore may deliver one of them again meanwhile.</summary>
    private readonly HashSet<string> underWay_ = [];
    private IStoreMediator storeMediator_ = null!;
    private Context context_ = null!;

    /// <summary>Subscribes to the store. It looks up no services, because the store starts before most of them.</summary>
    public void Init(IStoreMediator storeMediator, Context context)
    {
        (storeMediator_, context_) = (storeMediator, context);
        Subscribe(() => storeMediator.PurchaseProcess += OnCompletePurchase, () => storeMediator.PurchaseProcess -= OnCompletePurchase);
        Subscribe(() => storeMediator.PurchaseFailed += OnPurchaseFailed, () => storeMediator.PurchaseFailed -= OnPurchaseFailed);
    }

    public async void OnCompletePurchase(IProductHolder product)
    {
        // Read now: the holder shows the product's latest transaction.
        var transactionId = product.transactionID ?? throw new ArgumentException("A delivered product needs a transaction id.", nameof(product));
        if (!underWay_.Add(transactionId))
            return;
        try
        {
            await Deliver(product.productId, transactionId);
        }
        catch (OperationCanceledException)
        {
            Log.Purchases("The delivery {0} waits for the next start", LogSecrets.LastFour(transactionId));
        }
        finally
        {
            underWay_.Remove(transactionId);
        }
    }

    private static void ReportPending(string productId, string transactionId, string reason)
    {
        Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, $"The delivery of {productId} ({LogSecrets.LastFour(transactionId)}) stays pending: {reason}");
        MessageBroadcaster.ReportInfo(Localisation.Get("UI_Purchase_Pending"));
    }

    private void OnPurchaseFailed(IProductHolder product)
    {
        if (!storeMediator_.LastPurchaseCancelled)
            MessageBroadcaster.ReportInfo(Localisation.Get("UI_Purchase_Failed"));
    }

    /// <exception cref="OperationCanceledException">The context has ended meanwhile.</exception>
    private async Task Deliver(string productId, string transactionId)
    {
        var saves = context_.GetSharedObject<SaveSystemController>();
        await saves.WhenLoaded;
        for (var attempt = 1; ; attempt++)
        {
            // On every attempt: the state may have been replaced since the last one.
            if (await Credit(productId, transactionId) is { } obstacle)
            {
                ReportPending(productId, transactionId, obstacle);
                return;
            }

            var isSaved = await saves.SaveDurably();
            StopIfDisposed();
            if (isSaved)
                break;
            if (attempt == 1)
                ReportPending(productId, transactionId, "the player's state cannot be saved");
            await Delay(SecondsBetweenSaves);
        }

        storeMediator_.ConfirmDelivery(productId, transactionId);
    }

    /// <summary>Credits each shop row that sells the product and is still owed.</summary>
    /// <returns>Why the delivery cannot be confirmed; null when it can.</returns>
    private async Task<string?> Credit(string productId, string transactionId)
    {
        StopIfDisposed();
        var commands = context_.GetSharedObject<ISharedCommandsManager>();
        var state = commands.SharedModelManager;
        var sales = (
            from item in context_.content!.GetMap<ShopItemsEntry>().Values
            from row in item.Inapps
            where row.Inapp.Entry is { } inapp && LotInfo.GetInappId(inapp) == productId
            select (item, row)).ToList();

        var obstacle = sales.Count == 0 ? "no shop item sells it" : null;
        foreach (var (item, row) in sales)
        {
            var key = $"{transactionId}_{RecordKey.Of(row.Id)}";
            if (ShopSharedHelper.IsDelivered(state, key) || ShopSharedHelper.IsOwned(state, item))
                continue;

            var finished = new TaskCompletionSource<CommandOutcome>(TaskCreationOptions.RunContinuationsAsynchronously);
            commands.Add(new PurchaseShopItemCommand(item.Id, row.Index) { PaidInStore = true, DeliveryKey = key }, finished.SetResult);
            if (await finished.Task != CommandOutcome.Done)
                obstacle = $"shop item {item.Id} cannot be credited";
            StopIfDisposed();
        }

        return obstacle;
    }

    /// <summary>Waits for the given time. The task never completes if the context ends first.</summary>
    private Task Delay(float seconds)
    {
        var elapsed = new TaskCompletionSource();
        context_.GetSharedObject<EngineTimerManager>().SetTimer(seconds, enable: true).Subscribe(elapsed.SetResult);
        return elapsed.Task;
    }

    private void StopIfDisposed()
    {
        if (Disposed)
            throw new OperationCanceledException();
    }
}
