/*
 * Implements the store interface without a store behind it. Events drop their handlers, the status
 * is fixed, and methods throw NotImplementedException, so a call that reaches this class fails at
 * once instead of passing for a purchase.
 */
using System.Diagnostics.CodeAnalysis;
using InappsContent;

namespace Purchasing;

/// <summary>A mediator that supports no operation. Nothing registers it; developers buy from the test store.</summary>
public sealed class CheatPurchasingStoreMediator : IStoreMediator
{
    /// <summary>
    /// The empty accessors satisfy the interface without a backing field: subscribing and
    /// unsubscribing are accepted, and the handler is kept nowhere.
    /// </summary>
    public event Action? StoreLoaded { add { } remove { } }

    public event Action? StoreLoadingTimerExpired { add { } remove { } }

    public event Action? StoreLoadFailed { add { } remove { } }

    public event Action? StoreClosed { add { } remove { } }

    public event Action? ProductsBatchLoaded { add { } remove { } }

    public event Action<IProductHolder>? PurchaseProcess { add { } remove { } }

    public event Action<IProductHolder>? PurchaseFailed { add { } remove { } }

    /// <summary>
    /// Stays at the starting value, so code that waits for Ready or Failed would wait forever.
    /// </summary>
    public StoreStatus Status => StoreStatus.Initialization;

    /// <summary>
    /// Plain storage for the caller; no member here sets or reads it.
    /// </summary>
    public bool InappsLoaded { get; set; }

    public bool LoadingTimerExpired { get; set; }

    public bool LastPurchaseCancelled => false;

    public void Init(Context context) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();

    public Dictionary<string, IProductHolder> GetAvailableProducts() => throw new NotImplementedException();

    public void InitializeStore() => throw new NotImplementedException();

    public void SetToken(string token) => throw new NotImplementedException();

    public void Purchase(string inappId, Action? onSuccess, Action? onFail) => throw new NotImplementedException();

    public void Purchase(InappsEntry entry, Action? onSuccess, Action? onFail) => throw new NotImplementedException();

    public void ConfirmDelivery(string productId, string transactionId) => throw new NotImplementedException();

    public void RestorePurchases(Action? onSuccess, Action? onFail) => throw new NotImplementedException();

    /// <summary>
    /// Throws even for an unknown id, so it cannot serve as a probe that answers false.
    /// </summary>
    public bool TryGetProduct(string inappId, [NotNullWhen(true)] out IProductHolder? product) => throw new NotImplementedException();

    public bool TryGetProduct(InappsEntry entry, [NotNullWhen(true)] out IProductHolder? product) => throw new NotImplementedException();
}
