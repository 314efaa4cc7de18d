/*
 * Drives EnginePurchasingStoreMediator against Market, an in-memory backend that records the
 * batches and confirmations it gets, and compares the events the mediator raises. Start builds the
 * playground, hooks the events into one list and opens the store; Wait then moves simulated time,
 * so the loading timer can run out without real seconds passing. Events joins the list into one
 * string, so a comparison covers order and repetition as well. A test has to call Start first,
 * since the playground and the store are null until then and Dispose uses the playground.
 */
using ObrelEngine;
using Purchasing;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Store;

public sealed class StoreMediatorTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly Market market = new();
    private readonly List<string> events = [];
    private Playground playground = null!;
    private EnginePurchasingStoreMediator store = null!;

    private string Events => string.Join(' ', events);

    public void Dispose()
    {
        // The flag is static and outlives this instance, so a stalled case would otherwise carry
        // over into the next test.
        PurchasingDeveloperSettings.testInappsNotLoading = false;
        playground.Dispose();
        reports.Dispose();
    }

    /// <summary>
    /// A batch holds at most 180 products: 400 becomes 180 + 180 + 40, and 181 leaves a second
    /// batch of 1. With the stall flag one product is asked for, so out of 3 two stay missing and
    /// the timer expires, while out of 1 none is missing and loading completes.
    /// </summary>
    [Theory]
    [InlineData(180, false, "180", "batch loaded")]
    [InlineData(181, false, "180 1", "batch batch loaded")]
    [InlineData(400, false, "180 180 40", "batch batch batch loaded")]
    [InlineData(3, true, "1", "batch late")]
    [InlineData(1, true, "1", "batch loaded")]
    public void ProductsAreLoadedInBatchesAndOnlyAStalledStoreIsLate(int products, bool stalls, string batches, string raised)
    {
        Start(products, stalls);
        Assert.Empty(store.GetAvailableProducts());

        // Twelve seconds outlast the loading timer, so a "late" that was due is in the list by
        // now.
        Wait(12);
        Assert.Equal((batches, raised), (string.Join(' ', market.Batches), Events));
        Assert.Equal(market.Batches.Sum(), store.GetAvailableProducts().Count);
        Assert.Empty(reports.All);
    }

    [Fact]
    public void ASlowStoreIsLateOnceAndStillLoads()
    {
        // The opening stays pending until SetResult. The timer runs out between 9 and 11 simulated
        // seconds; the null result then means success, and LoadingTimerExpired stays true after
        // loading.
        var opening = new TaskCompletionSource<StoreStartFailure?>();
        market.Opening = opening.Task;
        Start(2);
        Wait(9);
        Assert.Empty(events);
        Wait(2);
        opening.SetResult(null);
        Wait(11);
        Assert.Equal(("late batch loaded", true, true), (Events, store.LoadingTimerExpired, store.InappsLoaded));
    }

    [Fact]
    public void AFailedBatchIsNotFetchedAgainAndItsProductsAreMissing()
    {
        // 400 products need three batches. The second throws after Market has counted it and the
        // third is not requested, which gives 2 batches and the 180 products of the first.
        market.FailsFromBatch = 2;
        Start(400);
        Wait(12);
        Assert.Equal(("batch late", 2, 180), (Events, market.Batches.Count, store.GetAvailableProducts().Count));
    }

    [Theory]
    [InlineData(false, ExcMap.STORE_INITIALIZATION_FAILURE_REASON)]
    [InlineData(true, ExcMap.STORE_INITIALIZATION_FAILURE)]
    public void AStoreThatFailsIsReportedWhenTheTablesAreThereAndRefusesEverything(bool endedInPurchase, string firstKey)
    {
        market.Opening = Task.FromResult<StoreStartFailure?>(StoreStartFailure.AppNotKnown);
        Start(2);
        StoreReports.HoldUntilDeployLoaded(playground.permanent);
        // The flag changes the key of the first report, and the last assertion expects it to be
        // false again in both cases.
        ShowInitializationErrors.Flag = endedInPurchase;
        Wait(12);
        Assert.Equal(("failed", StoreStatus.Failed, 0), (Events, store.Status, reports.All.Count));
        // The held reports come out on this event: the count was still 0 just before. The purchase
        // and the restore below add two more, which makes 4.
        playground.permanent.events.Invoke<DeployLoaded>();
        Assert.Equal([firstKey, ExcMap.STORE_INITIALIZATION_FAILURE], reports.Keys);

        Buy("p0");
        store.RestorePurchases(() => events.Add("restored"), () => events.Add("not restored"));
        Assert.Equal(("failed p0-failed not restored", 4, false), (Events, reports.All.Count, ShowInitializationErrors.Flag));
    }

    [Fact]
    public void TheCallbacksServeOneConfirmedOutcomeOfTheirOwnProduct()
    {
        List<string> delivered = [];
        Start(2);
        store.PurchaseProcess += product => delivered.Add(product.transactionID!);
        Wait(1);
        events.Clear();

        // The second purchase takes over the callbacks. p0 is still delivered and confirmed to the
        // backend, but its "bought" callback does not run.
        Buy("p0");
        Buy("p1");
        Wait(1);
        store.ConfirmDelivery("p0", delivered[0]);
        Assert.Empty(events);
        store.ConfirmDelivery("p1", delivered[1]);
        store.ConfirmDelivery("p1", delivered[1]);
        Buy("unknown");
        Wait(1);

        Assert.Equal("p1-bought unknown-failed", Events);
        // The transaction ids are "paid-p0" and "paid-p1", so sorting the set gives the order of
        // purchase.
        Assert.Equal(delivered, market.Confirmed.Order());
    }

    private void Buy(string product) => store.Purchase(product, () => events.Add(product + "-bought"), () => events.Add(product + "-failed"));

    /// <summary>Not in the constructor: the test runner would replace the host's synchronisation context before the test begins.</summary>
    private void Start(int products, bool stalls = false)
    {
        playground = new Playground();
        PurchasingDeveloperSettings.testInappsNotLoading = stalls;
        store = playground.permanent.shared.AddAlias<EnginePurchasingStoreMediator, IStoreMediator>();
        // The handlers and the products must be in place before InitializeStore, or the first
        // events could pass unseen.
        store.ProductsBatchLoaded += () => events.Add("batch");
        store.StoreLoaded += () => events.Add("loaded");
        store.StoreLoadFailed += () => events.Add("failed");
        store.StoreLoadingTimerExpired += () => events.Add("late");
        playground.permanent.GetSharedObject<StoreProductsInfo>().productsFromConfig = [.. Enumerable.Range(0, products).Select(i => new InappData { id = $"p{i}" })];
        store.InitializeStore(market);
    }

    /// <summary>
    /// Frames of 0.1 seconds, so Wait(12) is 120 of them.
    /// </summary>
    private void Wait(int seconds) => playground.host.Step(10 * seconds, 0.1f);

    /// <summary>Sells whatever it is asked for.</summary>
    private sealed class Market : IStoreBackend
    {
        public List<int> Batches { get; } = [];

        public HashSet<string> Confirmed { get; } = [];

        public Task<StoreStartFailure?> Opening { get; set; } = Task.FromResult<StoreStartFailure?>(null);

        /// <summary>
        /// Counts from 1, and the batches after it fail as well.
        /// </summary>
        public int FailsFromBatch { get; set; } = int.MaxValue;

        public IReadOnlyList<Payment> Unconfirmed => [];

        public Task<StoreStartFailure?> Open() => Opening;

        public Task<IReadOnlyDictionary<string, ProductMetadata>> Describe(IReadOnlyList<ProductDefinition> products)
        {
            // Counted before the throw, so a batch that fails shows up here too.
            Batches.Add(products.Count);
            if (Batches.Count >= FailsFromBatch)
                throw new IOException("No connection");
            return Task.FromResult<IReadOnlyDictionary<string, ProductMetadata>>(
                products.ToDictionary(product => product.StoreId, product => new ProductMetadata(product.Id, "", 1, "$1", "USD")));
        }

        public Task<PaymentResult> Pay(StoreProduct product) =>
            Task.FromResult<PaymentResult>(new Payment(product.Definition.StoreId, "paid-" + product.Definition.Id, "{}"));

        public void Confirm(string transactionId) => Confirmed.Add(transactionId);

        public Task<IReadOnlyList<Payment>> Owned() => Task.FromResult<IReadOnlyList<Payment>>([]);

        public void Dispose()
        {
        }
    }
}
