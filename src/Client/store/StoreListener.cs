using ObrelEngine;

namespace Purchasing;

/// <summary>Takes the purchasing service's callbacks, logs them and passes them on. Each one ends the purchase in flight.</summary>
public sealed class StoreListener : IStoreListener
{
    public event Action<StoreConnection, IStoreExtensions?>? Initialized;

    public event Action? InitializeFailed;

    public event Action<IProductHolder>? PurchaseProcess;

    public event Action<IProductHolder>? PurchaseFailed;

    /// <summary>Whether the latest failed purchase was cancelled by the player.</summary>
    public bool LastPurchaseCancelled { get; private set; }

    public void OnInitializeFailed(StoreStartFailure reason) => OnInitializeFailed(reason, "");

    public void OnInitializeFailed(StoreStartFailure reason, string message)
    {
        StoreEventsLog.OnStoreInitializeFailed(reason);
        ShowInitializationErrors.Flag = false;
        if (message.Length > 0)
            Log.Error("{0}", message);
        InitializeFailed.SafeInvoke();
    }

    /// <summary>Passes a delivery on, and always returns "pending": the store may forget a payment only when its goods are on disk.</summary>
    public DeliveryAnswer ProcessPurchase(StoreProduct product)
    {
        StoreEventsLog.OnProcessingPurchase(product);
        ShowInitializationErrors.Flag = false;
        PurchaseProcess.SafeInvoke(new ProductHolder(product));
        return DeliveryAnswer.Pending;
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason)
    {
        StoreEventsLog.OnPurchaseFailed(product, reason);
        ShowInitializationErrors.Flag = false;
        LastPurchaseCancelled = reason == PurchaseFailure.UserCancelled;
        PurchaseFailed.SafeInvoke(new ProductHolder(product));
    }

    public void OnInitialized(StoreConnection? controller, IStoreExtensions? extensions)
    {
        StoreEventsLog.OnStoreInitialized(controller, extensions);
        ShowInitializationErrors.Flag = false;
        if (controller is null)
            InitializeFailed.SafeInvoke();
        else
            Initialized.SafeInvoke(controller, extensions);
    }
}
