namespace Purchasing;

/// <summary>Wraps the store connection, and handles requests that come before the store has started.</summary>
public sealed class StoreWrapper
{
    private IStoreExtensions? extensions_;

    /// <summary>The store connection; null until the store is ready.</summary>
    public StoreConnection? Store { get; private set; }

    public StoreStatus Status { get; set; }

    public void SetStore(StoreConnection store, IStoreExtensions? extensions) => (Store, extensions_) = (store, extensions);

    /// <summary>Starts a purchase. If no store is available, reports it and returns false.</summary>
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
