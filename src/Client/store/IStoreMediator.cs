using System.Diagnostics.CodeAnalysis;
using InappsContent;

namespace Purchasing;

public enum StoreStatus
{
    Initialization = 0,
    Ready = 1,

    /// <summary>The store did not start, or this build has none.</summary>
    Failed = 2,
}

/// <summary>The game's only access to real-money purchases.</summary>
public interface IStoreMediator : IContextInstance, IDisposable
{
    /// <summary>Raised when all batches of products are loaded.</summary>
    event Action? StoreLoaded;

    /// <summary>Raised when loading exceeds its timeout. It continues, and <see cref="StoreLoaded"/> may still follow.</summary>
    event Action? StoreLoadingTimerExpired;

    event Action? StoreLoadFailed;

    event Action? StoreClosed;

    /// <summary>Raised when more products are available: after the initialisation, and after each further batch.</summary>
    event Action? ProductsBatchLoaded;

    /// <summary>
    /// Raised when a paid product is delivered. The store delivers it again at every start until a subscriber has credited it and called
    /// <see cref="ConfirmDelivery"/>.
    /// </summary>
    event Action<IProductHolder>? PurchaseProcess;

    /// <summary>Raised when a purchase has ended without payment. The shop's purchase listener tells the player; buttons need not.</summary>
    event Action<IProductHolder>? PurchaseFailed;

    StoreStatus Status { get; }

    bool InappsLoaded { get; set; }

    bool LoadingTimerExpired { get; set; }

    /// <summary>Whether the latest failed purchase was cancelled by the player.</summary>
    bool LastPurchaseCancelled { get; }

    /// <summary>Returns a new map of the available products by id. It is empty until the store is ready.</summary>
    Dictionary<string, IProductHolder> GetAvailableProducts();

    void InitializeStore();

    void SetToken(string token);

    /// <summary>Starts a purchase. At most one of the callbacks runs, once; a later purchase replaces both.</summary>
    /// <param name="onSuccess">Runs when the goods are credited and saved.</param>
    void Purchase(string inappId, Action? onSuccess, Action? onFail);

    /// <inheritdoc cref="Purchase(string, Action, Action)"/>
    void Purchase(InappsEntry entry, Action? onSuccess, Action? onFail);

    /// <summary>Tells the store that a delivery is credited and on disk, and ends the purchase that waits for it.</summary>
    void ConfirmDelivery(string productId, string transactionId);

    /// <summary>Asks the store to deliver the owned non-consumable products again.</summary>
    void RestorePurchases(Action? onSuccess, Action? onFail);

    bool TryGetProduct(string inappId, [NotNullWhen(true)] out IProductHolder? product);

    bool TryGetProduct(InappsEntry entry, [NotNullWhen(true)] out IProductHolder? product);
}
