namespace Quarn.Engine;

/// <param name="StoreId">See <see cref="ProductDefinition.StoreId"/>.</param>
public sealed record Payment(string StoreId, string TransactionId, string Receipt);

/// <summary>A payment, or the reason why there is none.</summary>
public readonly record struct PaymentResult(Payment? Payment, PurchaseFailure Failure)
{
    public static implicit operator PaymentResult(Payment payment) => new(payment, PurchaseFailure.Unknown);

    public static implicit operator PaymentResult(PurchaseFailure failure) => new(null, failure);
}

/// <summary>The market behind a <see cref="StoreConnection"/>. Called on the main thread; a task that throws counts as a failure.</summary>
public interface IStoreBackend : IDisposable
{
    /// <summary>Payments whose delivery the game has not confirmed.</summary>
    IReadOnlyList<Payment> Unconfirmed { get; }

    /// <summary>Opens the store; the first call. The result is null when the store is ready, else the reason of the failure.</summary>
    Task<StoreStartFailure?> Open();

    /// <summary>The metadata, by store id, of those products that the market sells.</summary>
    Task<IReadOnlyDictionary<string, ProductMetadata>> Describe(IReadOnlyList<ProductDefinition> products);

    /// <summary>Asks the player to pay. A payment that it returns survives a crash.</summary>
    Task<PaymentResult> Pay(StoreProduct product);

    void Confirm(string transactionId);

    /// <summary>The first payment of each non-consumable product that the player owns.</summary>
    Task<IReadOnlyList<Payment>> Owned();
}
