/*
 * Drives product loading as a chain of callbacks: InitializeStore sends the first batch along with
 * the connection, OnInitialized treats it as fetched, and OnFetched and FetchNextBatch then
 * alternate until the queue is empty. Init must run first, because it supplies the product list,
 * the timers and the listener's handlers. A purchase keeps its callbacks in one field:
 * OnPurchaseProcess ties them to a transaction, and ConfirmDelivery or OnPurchaseFailed uses them
 * up. One timer spans the whole loading and only signals slowness; it stops nothing.
 */
using System.Diagnostics.CodeAnalysis;
using InappsContent;
using ObrelEngine;
using ObrelEngine.Utils;

namespace Purchasing;

/// <summary>Loads the store's products in batches, starts purchases, and confirms the deliveries that the game has saved.</summary>
public sealed class EnginePurchasingStoreMediator : IStoreMediator
{
    /// <summary>The number of products fetched in one request.</summary>
    public const int FETCH_COUNT = 180;

    /// <summary>Seconds after which the loading counts as slow.</summary>
    public const int TIMEOUT = 10;

    private const int TimeoutWhileTesting = 5;

    private readonly StoreListener listener_ = new();
    private readonly StoreWrapper storeWrapper_ = new();
    private StoreProductsInfo storeProductsInfo_ = null!;
    private EngineTimerManager timerManager_ = null!;
    /// <summary>
    /// Products not yet requested. DequeueBatch shortens the very list that GetConfigProducts
    /// returned.
    /// </summary>
    private List<InappData> productsToFetch_ = [];
    /// <summary>
    /// Counts batches for the log only; the final, empty batch counts too.
    /// </summary>
    private int initializeStep_;
    private StoreConnection? connection_;
    private EngineTimer? timer_;
    /// <summary>
    /// Null when no purchase waits for its result.
    /// </summary>
    private PurchaseActions? purchaseActions_;

    public event Action? StoreLoaded;

    public event Action? StoreLoadingTimerExpired;

    public event Action? StoreLoadFailed;

    /// <summary>Never raised.</summary>
    public event Action? StoreClosed { add { } remove { } }

    public event Action? ProductsBatchLoaded;

    public event Action<IProductHolder>? PurchaseProcess;

    public event Action<IProductHolder>? PurchaseFailed;

    public StoreStatus Status => storeWrapper_.Status;

    public bool InappsLoaded { get; set; }

    public bool LoadingTimerExpired { get; set; }

    public bool LastPurchaseCancelled => listener_.LastPurchaseCancelled;

    public void Init(Context context)
    {
        // The handlers are attached before InitializeStore hands the listener to the connection,
        // so that an early result finds them.
        listener_.Initialized += OnInitialized;
        listener_.InitializeFailed += OnInitializeFailed;
        listener_.PurchaseProcess += OnPurchaseProcess;
        listener_.PurchaseFailed += OnPurchaseFailed;
        storeProductsInfo_ = context.GetSharedObject<StoreProductsInfo>();
        timerManager_ = context.GetSharedObject<EngineTimerManager>();
    }

    /// <summary>The test store is the only back end, so a retail build has no store. That is no error.</summary>
    public void InitializeStore()
    {
        if (!CompileConstants.RETAIL)
        {
            InitializeStore(new TestStore(damage => StoreReports.Report(ExcMap.RUNTIME_WARNING, damage)));
            return;
        }

        // Set before the event, so that its handlers already see Failed.
        storeWrapper_.Status = StoreStatus.Failed;
        Log.Purchases("This build has no store");
        StoreLoadFailed.SafeInvoke();
    }

    public Dictionary<string, IProductHolder> GetAvailableProducts()
    {
        var available = new Dictionary<string, IProductHolder>();
        // Store is used without a null check, so the status must be tested first. If two products
        // share an id, the later one wins.
        if (Status == StoreStatus.Ready)
            foreach (var product in storeWrapper_.Store!.Products.Where(product => product.IsAvailable))
                available[product.Definition.Id] = new ProductHolder(product);
        return available;
    }

    /// <summary>
    /// Finds nothing before the store is ready, and builds a new map on each call; for many
    /// lookups, take the map once.
    /// </summary>
    public bool TryGetProduct(string inappId, [NotNullWhen(true)] out IProductHolder? product) =>
        GetAvailableProducts().TryGetValue(inappId, out product);

    public bool TryGetProduct(InappsEntry entry, [NotNullWhen(true)] out IProductHolder? product) =>
        TryGetProduct(LotInfo.GetInappId(entry), out product);

    public void SetToken(string token)
    {
    }

    public void Purchase(string inappId, Action? onSuccess, Action? onFail)
    {
        // Replaces the previous purchase's callbacks even when the store refuses the new one; the
        // replaced ones never run. A refusal runs onFail at once.
        purchaseActions_ = storeWrapper_.InitiatePurchase(inappId) ? new PurchaseActions(inappId, onSuccess, onFail) : null;
        if (purchaseActions_ is null)
            onFail.SafeInvoke();
    }

    public void Purchase(InappsEntry entry, Action? onSuccess, Action? onFail) => Purchase(LotInfo.GetInappId(entry), onSuccess, onFail);

    public void ConfirmDelivery(string productId, string transactionId)
    {
        Log.Purchases("Delivery confirmed: {0} {1}", productId, LogSecrets.LastFour(transactionId));
        storeWrapper_.Store?.Confirm(transactionId);
        // Compares transactions, not products: confirming an old delivery of the same product must
        // not end a purchase that waits for another payment.
        if (purchaseActions_ is not { } waiting || waiting.TransactionId != transactionId)
            return;
        // Cleared before the callback runs, so that a purchase started inside it is not wiped
        // afterwards.
        purchaseActions_ = null;
        waiting.OnSuccess.SafeInvoke();
    }

    public void RestorePurchases(Action? onSuccess, Action? onFail) =>
        storeWrapper_.Restore(restored => (restored ? onSuccess : onFail).SafeInvoke());

    /// <summary>For developers: fetches the next full batch, ignoring the switch that stalls the loading.</summary>
    public void DebugLoadBatch() => storeWrapper_.Store?.Fetch(DequeueBatch(ignoreDebug: true), OnFetched, OnFetchFailed);

    public void Dispose()
    {
        // Keeps the timer from reporting a slow store after disposal.
        StopTimer();
        connection_?.Dispose();
    }

    internal void InitializeStore(IStoreBackend backend)
    {
        productsToFetch_ = storeProductsInfo_.GetConfigProducts();
        // Taken before dequeuing, which shortens the list. With 400 products the batches are 180,
        // 180 and 40; a fourth, empty one ends the loading.
        var total = productsToFetch_.Count;
        if (total == 0)
        {
            // No connection is made in this case, so the backend is disposed here.
            backend.Dispose();
            StoreReports.Report(ExcMap.RUNTIME_ERROR, "No products in store");
            return;
        }

        var batch = DequeueBatch(ignoreDebug: false);
        initializeStep_ = 1;
        Log.Purchases("Initialize started, products total:{0}, fetchAmount:{1}", total, batch.Count);
        connection_ = StoreConnection.Initialize(backend, batch, listener_);
        timer_ = timerManager_.SetTimer(PurchasingDeveloperSettings.testInappsNotLoading ? TimeoutWhileTesting : TIMEOUT, enable: true)
            .Subscribe(OnTimerExpired);
    }

    /// <summary>
    /// TryParse also accepts undefined numbers such as "99", hence the IsDefined check. A missing
    /// or unknown type becomes Consumable.
    /// </summary>
    private static ProductDefinition DefinitionOf(InappData data) =>
        new(data.id, Enum.TryParse(data.type, out ProductType type) && Enum.IsDefined(type) ? type : ProductType.Consumable);

    private List<ProductDefinition> DequeueBatch(bool ignoreDebug)
    {
        // The minimum keeps GetRange within the list. The test switch cuts a batch to one product,
        // so that others remain and the loading can stall.
        var count = Math.Min(productsToFetch_.Count, PurchasingDeveloperSettings.testInappsNotLoading && !ignoreDebug ? 1 : FETCH_COUNT);
        var batch = productsToFetch_.GetRange(0, count).ConvertAll(DefinitionOf);
        productsToFetch_.RemoveRange(0, count);
        return batch;
    }

    private void FetchNextBatch()
    {
        // An empty batch is the sign that everything has been fetched.
        var batch = DequeueBatch(ignoreDebug: false);
        initializeStep_++;
        if (batch.Count == 0)
        {
            Log.Purchases("Store Fetch Completed");
            StopTimer();
            // Set before StoreLoaded is raised, so that its handlers see the finished state.
            InappsLoaded = true;
            StoreLoaded.SafeInvoke();
        }
        else if (!PurchasingDeveloperSettings.testInappsNotLoading)
        {
            Log.Purchases(
                "FetchAdditionalProducts fetchBatchTry:{0}, fetchSet:{1} productsToFetch left:{2}", initializeStep_, batch.Count, productsToFetch_.Count);
            storeWrapper_.Store!.Fetch(batch, OnFetched, OnFetchFailed);
        }
    }

    private void StopTimer()
    {
        timer_?.Stop();
        timer_ = null;
    }

    private void OnTimerExpired()
    {
        timer_ = null;
        StoreLoadingTimerExpired.SafeInvoke();
        LoadingTimerExpired = true;
        Log.Purchases("Store did not load in {0} seconds, loading in background", TIMEOUT);
    }

    private void OnInitialized(StoreConnection controller, IStoreExtensions? extensions)
    {
        Log.Purchases("Store Initialized");
        storeWrapper_.Status = StoreStatus.Ready;
        // Must precede OnFetched, whose next request goes through this store.
        storeWrapper_.SetStore(controller, extensions);
        OnFetched();
    }

    private void OnInitializeFailed()
    {
        // Otherwise a store that has already failed would later be reported as slow, too.
        StopTimer();
        storeWrapper_.Status = StoreStatus.Failed;
        StoreReports.Report(ExcMap.STORE_INITIALIZATION_FAILURE, "Store Initialize Failed");
        StoreLoadFailed.SafeInvoke();
    }

    private void OnFetched()
    {
        // Raised before the next request, so that even the last batch is announced ahead of
        // StoreLoaded.
        ProductsBatchLoaded.SafeInvoke();
        FetchNextBatch();
    }

    /// <summary>Logs the failure. The batch is not retried, so the loading never completes.</summary>
    private void OnFetchFailed(StoreStartFailure reason) => Log.Purchases(
        "FetchAdditionalProducts Failed, reason:{0} fetchBatchTry:{1} productsToFetch left:{2}", reason, initializeStep_, productsToFetch_.Count);

    private void OnPurchaseProcess(IProductHolder product)
    {
        // Only the first delivery is tied to the purchase. If T1 and then T2 arrive for the same
        // product, the id stays T1, and only confirming T1 runs onSuccess.
        if (purchaseActions_ is { TransactionId: null } waiting && waiting.ProductId == product.productId)
            purchaseActions_ = waiting with { TransactionId = product.transactionID };
        // Unconfirmed deliveries come again at a later start, so a missing subscriber is reported
        // rather than confirmed here.
        if (PurchaseProcess is null)
            StoreReports.Report(ExcMap.RUNTIME_ERROR, "No subscribers to payment complete event!");
        else
            PurchaseProcess(product);
    }

    private void OnPurchaseFailed(IProductHolder product)
    {
        // A failure of another product leaves the waiting callbacks alone, yet the event below is
        // still raised for it.
        if (purchaseActions_ is { } waiting && waiting.ProductId == product.productId)
        {
            purchaseActions_ = null;
            waiting.OnFail.SafeInvoke();
        }

        PurchaseFailed.SafeInvoke(product);
    }

    /// <summary>The callbacks of the purchase that was started last. They are used for one result, and only for their own product.</summary>
    /// <param name="TransactionId">The id of the purchase's payment, once that is delivered.</param>
    private readonly record struct PurchaseActions(string ProductId, Action? OnSuccess, Action? OnFail, string? TransactionId = null);
}
