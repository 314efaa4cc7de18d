/*
 * Simulates a market for StoreConnection, with the ledger in TestStoreBooks as its record of what
 * was paid. Open has to come first, because it fills the catalogue that Describe returns and loads
 * the entries that the other calls consult. Pay appends an entry, Confirm marks it as delivered,
 * and Unconfirmed and Owned are filtered views of the same entries, so a payment left unconfirmed
 * is delivered again at the next start.
 */
namespace Quarn.Engine;

public enum TestStoreAnswer { Pay, Cancel, Fail }

/// <summary>
/// A market that charges nothing, for development builds. It sells what the resource <see cref="CatalogueResource"/> lists, asks
/// through a <see cref="TestStoreDialog"/>, and remembers payments across restarts as a real market does.
/// </summary>
/// <param name="reportDamage">Is told when the books cannot be read.</param>
public sealed class TestStore(Action<string> reportDamage) : IStoreBackend
{
    public const string CatalogueResource = "TestStoreProducts";

    private readonly TestStoreBooks books = new();
    private Dictionary<string, ProductMetadata> catalogue = [];
    private TestStoreDialog? dialog;
    private bool isSelling;

    /// <summary>While set, purchases get this answer and no dialog opens.</summary>
    public static TestStoreAnswer? AnswerInAdvance { get; set; }

    public IReadOnlyList<Payment> Unconfirmed => Payments(entry => !entry.IsConfirmed);

    public async Task<StoreStartFailure?> Open()
    {
        if (Resources.LoadText(CatalogueResource) is not { } text)
            return StoreStartFailure.AppNotKnown;
        var listed = JsonRecords.Read<Catalogue>(text);
        // Keyed by store id, which is what StoreConnection looks up. Two offers with the same id
        // make this throw, and the start then fails as PurchasingUnavailable.
        catalogue = listed.Products.ToDictionary(
            offer => offer.Id, offer => new ProductMetadata(offer.Title, offer.Description, offer.Price, offer.PriceText, listed.Currency));
        await books.Load(reportDamage);
        return null;
    }

    /// <summary>
    /// Returns the whole catalogue whatever is asked for; the caller picks out its own ids, and one
    /// that is not listed leaves its product unavailable.
    /// </summary>
    public Task<IReadOnlyDictionary<string, ProductMetadata>> Describe(IReadOnlyList<ProductDefinition> products) =>
        Task.FromResult<IReadOnlyDictionary<string, ProductMetadata>>(catalogue);

    public async Task<PaymentResult> Pay(StoreProduct product)
    {
        string id = product.Definition.StoreId;
        // Tested before ownership, so a non-consumable that is paid but unconfirmed gives
        // ExistingPurchasePending, and DuplicateTransaction only once it is confirmed.
        if (isSelling || books.Entries.Any(entry => entry.Product == id && !entry.IsConfirmed))
            return PurchaseFailure.ExistingPurchasePending;
        if (books.Entries.Any(entry => entry.Product == id && entry.IsKept))
            return PurchaseFailure.DuplicateTransaction;

        // Set before the first await, so a second purchase is refused while the dialog is open or
        // the ledger is being written.
        isSelling = true;
        try
        {
            // Metadata is not null here, because StoreConnection passes on only available
            // products.
            var answer = AnswerInAdvance ?? await AskPlayer(product.Metadata!);
            if (answer != TestStoreAnswer.Pay)
                return answer == TestStoreAnswer.Cancel ? PurchaseFailure.UserCancelled : PurchaseFailure.PaymentDeclined;

            // Not a running number: the player's state remembers ids, and may outlive these books.
            var entry = new TestStoreBooks.Entry { Product = id, Transaction = $"test-{Guid.NewGuid():N}", IsKept = product.Definition.Type != ProductType.Consumable };
            return await books.Add(entry) ? PaymentOf(entry) : PurchaseFailure.Unknown;
        }
        finally
        {
            isSelling = false;
        }
    }

    public void Confirm(string transactionId) => books.Confirm(transactionId);

    /// <summary>
    /// Pay refuses a product that has a kept entry, so each product appears here once at most.
    /// </summary>
    public Task<IReadOnlyList<Payment>> Owned() => Task.FromResult(Payments(entry => entry.IsKept));

    public void Dispose()
    {
        // Closed first, so that a purchase still under way can start no write. Destroying the
        // dialog then answers it with Cancel, which ends a waiting Pay.
        books.Close();
        EngineObject.Destroy(dialog.OrNone()?.SceneObject);
    }

    private static Payment PaymentOf(TestStoreBooks.Entry entry) => new(entry.Product, entry.Transaction, JsonRecords.Write(
        new Dictionary<string, string> { ["Store"] = "test", ["Transaction"] = entry.Transaction, ["Payload"] = $"unsigned:{entry.Product}" }));

    [ResetsStatics]
    private static void ResetStatics() => AnswerInAdvance = null;

    private IReadOnlyList<Payment> Payments(Func<TestStoreBooks.Entry, bool> which) => [.. books.Entries.Where(which).Select(PaymentOf)];

    private Task<TestStoreAnswer> AskPlayer(ProductMetadata product)
    {
        dialog = TestStoreDialog.Open(product);
        return dialog.Answer;
    }

    private sealed class Catalogue
    {
        public string Currency = "";
        public List<Offer> Products = [];
    }

    private sealed class Offer
    {
        public string Id = "";
        public string Title = "";
        public string Description = "";
        public decimal Price = 0;
        public string PriceText = "";
    }
}
