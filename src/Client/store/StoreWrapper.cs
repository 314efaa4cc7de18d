namespace Purchasing;

/// <summary>The store once it has started, and what happens when it is asked before.</summary>
public sealed class StoreWrapper
{
    private IStoreExtensions? extensions_;

    /// <summary>None until the store is ready.</summary>
    public StoreConnection? Store { get; private set; }

    public StoreStatus Status { get; set; }

    public void SetStore(StoreConnection store, IStoreExtensions? extensions) => (Store, extensions_) = (store, extensions);

    /// <summary>False, with a report, when there is no store to ask.</summary>
    public bool InitiatePurchase(string productId)
    {
        ShowInitializationErrors.ShouldBe(false);
        ShowInitializationErrors.Flag = Store is not null;
        if (Store is null)
        {
            StoreReports.Report(ExcMap.RUNTIME_ERROR, $"Failed to purchase {productId}: the store's status is {Status}");
            return false;
        }

        Log.Purchases("StoreController: AsyncBuyConsumable {0}", productId);
        Store.Purchase(productId);
        return true;
    }

    public void Restore(Action<bool> callback)
    {
        if (extensions_ is not null)
        {
            extensions_.Restore(callback);
            return;
        }

        StoreReports.Report(ExcMap.RUNTIME_ERROR, "Failed to restore purchases: null extensions object");
        ShowInitializationErrors.Flag = false;
        callback(false);
    }
}
