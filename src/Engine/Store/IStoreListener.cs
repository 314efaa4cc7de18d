namespace Quarn.Engine;

public enum StoreStartFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

public enum PurchaseFailure
{
    PurchasingUnavailable,

    /// <summary>An earlier payment for this product is not confirmed yet, or another purchase is under way.</summary>
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,

    /// <summary>The player owns this product already.</summary>
    DuplicateTransaction,
    Unknown,
}

/// <summary>What the game reports after it was handed a paid product.</summary>
public enum DeliveryAnswer
{
    /// <summary>The goods are safe; the connection confirms the delivery.</summary>
    Complete,

    /// <summary>The game calls <see cref="StoreConnection.Confirm"/> later. Until then every start delivers the payment again.</summary>
    Pending,
}

/// <summary>The callbacks of a <see cref="StoreConnection"/>. They run on the main thread, and never in the frame of the request.</summary>
public interface IStoreListener
{
    void OnInitializeFailed(StoreStartFailure reason);

    void OnInitializeFailed(StoreStartFailure reason, string message);

    /// <summary>Delivers a paid product, which carries its transaction id now. The same payment may come more than once.</summary>
    DeliveryAnswer ProcessPurchase(StoreProduct product);

    void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason);

    void OnInitialized(StoreConnection? controller, IStoreExtensions? extensions);
}

/// <summary>Optional store features, which not every market offers.</summary>
public interface IStoreExtensions
{
    /// <summary>Delivers the owned non-consumable products again, and then tells whether the store could be asked.</summary>
    void Restore(Action<bool> ended);
}
