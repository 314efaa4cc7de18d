namespace Quarn.Engine;

/// <summary>
/// The purchasing service: keeps the products of one back end and turns its results into calls of a listener. Every callback comes in a later frame
/// than its request, and none comes after <see cref="Dispose"/>.
/// </summary>
public sealed class StoreConnection : IStoreExtensions, IDisposable
{
    private readonly IStoreBackend backend;
    private readonly IStoreListener listener;
    private readonly OrderedDictionary<string, StoreProduct> products = [];
    private bool isDisposed;

    private StoreConnection(IStoreBackend backend, IStoreListener listener) => (this.backend, this.listener) = (backend, listener);

    /// <summary>All products that were requested, available or not.</summary>
    public IReadOnlyCollection<StoreProduct> Products => products.Values;

    /// <summary>Starts the store. Unconfirmed payments are delivered again as soon as their products are loaded.</summary>
    /// <param name="backend">Is disposed with the connection.</param>
    public static StoreConnection Initialize(IStoreBackend backend, IReadOnlyList<ProductDefinition> definitions, IStoreListener listener)
    {
        var connection = new StoreConnection(backend, listener);
        connection.Start(definitions);
        return connection;
    }

    /// <summary>Loads more products.</summary>
    public async void Fetch(IReadOnlyList<ProductDefinition> definitions, Action fetched, Action<StoreStartFailure> failed)
    {
        var (loaded, error) = await Ask(() => Load(definitions));
        if (isDisposed)
            return;
        if (error != null)
        {
            failed(StoreStartFailure.PurchasingUnavailable);
            return;
        }

        fetched();
        DeliverUnconfirmed(loaded!);
    }

    /// <summary>Starts a purchase. The listener gets either a delivery or a failure.</summary>
    public async void Purchase(string productId)
    {
        var product = products.GetValueOrDefault(productId) ?? new StoreProduct(new ProductDefinition(productId, ProductType.Consumable));
        var (result, error) = await Ask(() => product.IsAvailable ? backend.Pay(product) : Task.FromResult<PaymentResult>(PurchaseFailure.ProductUnavailable));
        if (isDisposed)
            return;
        if (result.Payment is { } payment)
            Deliver(product, payment);
        else
            listener.OnPurchaseFailed(product, error == null ? result.Failure : PurchaseFailure.Unknown);
    }

    /// <summary>Ends a delivery that the listener has left pending.</summary>
    public void Confirm(string transactionId)
    {
        if (!isDisposed)
            backend.Confirm(transactionId);
    }

    public async void Restore(Action<bool> ended)
    {
        var (owned, error) = await Ask(backend.Owned);
        Deliver(owned ?? [], [.. products.Values]);
        if (!isDisposed)
            ended(error == null);
    }

    public void Dispose()
    {
        isDisposed = true;
        backend.Dispose();
    }

    private async void Start(IReadOnlyList<ProductDefinition> definitions)
    {
        List<StoreProduct> loaded = [];
        var (failure, error) = await Ask<StoreStartFailure?>(async () =>
        {
            if (await backend.Open() is { } refusal)
                return refusal;
            loaded = await Load(definitions);
            return loaded.Exists(product => product.IsAvailable) ? null : StoreStartFailure.NoProductsAvailable;
        });
        if (isDisposed)
            return;

        if (error != null)
        {
            listener.OnInitializeFailed(StoreStartFailure.PurchasingUnavailable, error.Message);
        }
        else if (failure is { } reason)
        {
            listener.OnInitializeFailed(reason);
        }
        else
        {
            listener.OnInitialized(this, this);
            DeliverUnconfirmed(loaded);
        }
    }

    /// <summary>Asks the back end in a later frame, unless the connection has ended by then.</summary>
    private async Task<(T? Answer, Exception? Error)> Ask<T>(Func<Task<T>> question)
    {
        for (var frame = Time.FrameCount; Time.FrameCount == frame && !isDisposed;)
            await Task.Yield();
        try
        {
            return (isDisposed ? default : await question(), null);
        }
        catch (Exception error)
        {
            EngineConsole.Warn($"The store has failed: {error}");
            return (default, error);
        }
    }

    private async Task<List<StoreProduct>> Load(IReadOnlyList<ProductDefinition> definitions)
    {
        var known = await backend.Describe(definitions);
        List<StoreProduct> loaded = [];
        foreach (var definition in definitions)
        {
            products.TryAdd(definition.Id, new StoreProduct(definition));
            var product = products[definition.Id];
            product.Metadata = known.GetValueOrDefault(definition.StoreId);
            loaded.Add(product);
        }

        return loaded;
    }

    private void DeliverUnconfirmed(List<StoreProduct> loaded) => Deliver(backend.Unconfirmed, loaded);

    private void Deliver(IReadOnlyList<Payment> payments, List<StoreProduct> among)
    {
        foreach (var payment in payments)
        {
            if (!isDisposed && among.Find(product => product.Definition.StoreId == payment.StoreId) is { } paid)
                Deliver(paid, payment);
        }
    }

    private void Deliver(StoreProduct product, Payment payment)
    {
        (product.TransactionId, product.Receipt) = (payment.TransactionId, payment.Receipt);
        if (listener.ProcessPurchase(product) == DeliveryAnswer.Complete)
            Confirm(payment.TransactionId);
    }
}
