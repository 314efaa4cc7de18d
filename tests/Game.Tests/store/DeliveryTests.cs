/*
 * Buys products in the running game through the test store and checks that each payment is
 * credited once, whatever fails in between. Start opens the game on a temporary folder, Buy
 * records the answer of each purchase in outcomes, and Restart replaces the game while the folder
 * stays, so that only what was written to disk survives. Two saves matter there: the game state
 * with the coins, and the store's books with the payments and whether they are confirmed. Tests
 * block, edit or delete one of them and then compare coins, outcomes, open payments and messages.
 */
using ExceptionsModule;
using Purchasing;
using Quarn.Game.Tests.Content;
using SaveSystem;
using Shop;

namespace Quarn.Game.Tests.Store;

/// <summary>Real-money purchases in the whole game, from the test store to the disk.</summary>
public sealed class DeliveryTests : IDisposable
{
    private static readonly string Purse = Installation.ProductId("coins_purse");
    private static readonly string Starter = Installation.ProductId("starter");

    /// <summary>What the game asks the store for before it has its tables.</summary>
    private static readonly string Products = $$"""{"PlatformId": 1, "Inapps": [{"id": "{{Purse}}", "type": "Consumable"}, {"id": "{{Starter}}", "type": "NonConsumable"}]}""";

    private readonly string data = Directory.CreateTempSubdirectory("quarn-store-").FullName;
    private readonly bool wasRetail = CompileConstants.RETAIL;
    /// <summary>
    /// Belongs to the test and not to the game, so answers from before and after a restart are
    /// collected in one list.
    /// </summary>
    private readonly List<string> outcomes = [];
    /// <summary>
    /// Set by Start, or by the test itself, and replaced by Restart. Dispose relies on it being
    /// set.
    /// </summary>
    private Playthrough game = null!;

    private static string Safe => Localisation.Get("UI_Purchase_Pending");

    private HostOptions Options => GameSetup.Options with { DataFolder = data, Texts = new Dictionary<string, string> { [InappsListLoader.INAPPS_LIST_FILENAME] = Products } };

    private IStoreMediator Store => game.Service<IStoreMediator>();

    private int Coins => game.Money(Playthrough.Coins);

    private string BooksFile => Path.Combine(data, "saves", TestStoreBooks.Identifier);

    /// <summary>
    /// Counts how often the exact text occurs in the books on disk: splitting at two occurrences
    /// gives three pieces, less one is 2.
    /// </summary>
    private int Unconfirmed => File.ReadAllText(BooksFile).Split("\"IsConfirmed\":false").Length - 1;

    public void Dispose()
    {
        // The game goes first, since it may still use files in the folder that is deleted last.
        game.Dispose();
        (CompileConstants.RETAIL, CompileConstants.IOS) = (wasRetail, false);
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void TheDialogCancelsQuietlyFailsWithAMessageAndPaysOnce()
    {
        Start();
        Buy(Purse, answer: null);
        var purse = Store.GetAvailableProducts()[Purse];
        Assert.Equal(purse.localizedTitle, Screens.Seen.Text("TestStoreDialog/Sheet/Paper/Product/Title"));
        Assert.Equal(purse.localizedPriceString, Screens.Seen.Text("TestStoreDialog/Sheet/Paper/Product/Price"));
        // Return would press Play on the start window. With the dialog open it must not get
        // through to it.
        game.Do(game.Player.Hold([KeyCode.Return], 0.1f));
        Assert.Equal(QuarnGameUI.QuarnGameUiWindows.StartWindow, game.Window);
        game.Do(game.Player.Hold([KeyCode.Escape], 0.1f));
        game.Wait(0.5f);
        Assert.Equal(0, Told(Localisation.Get("UI_Purchase_Failed")));

        Buy(Purse, answer: null);
        Answer("Fail");
        Assert.Equal(1, Told(Localisation.Get("UI_Purchase_Failed")));

        Buy(Purse, answer: null);
        Answer("Pay");
        // Cancelling with Escape and the Fail button both answer "failed", but only the latter
        // shows a message.
        Assert.Equal(["failed", "failed", "bought"], outcomes);
        Assert.Equal((400, 0), (Coins, Unconfirmed));
        Assert.Empty(GameRun.Errors());

        Restart();
        Assert.Equal(400, Coins);
    }

    [Theory]
    [InlineData("the same run")]
    [InlineData("a restart")]
    [InlineData("a reload")]
    public void WhileTheStateCannotBeSavedNobodyIsThankedAndTheGoodsComeOnce(string after)
    {
        Start();
        // Blocks the game state and not the books, so the payment is recorded while the credited
        // coins cannot be saved.
        var obstacle = BlockWriting(SaveSystemController.IDENTIFIER);
        Buy(Purse);
        game.Wait(7);
        // After more than seven seconds there is no answer to the buyer, the payment is still
        // open, and the message has appeared only once.
        Assert.Equal((0, 1, 1), (outcomes.Count, Unconfirmed, Told(Safe)));

        // The payment is still open, so the store takes no second one.
        if (after != "the same run")
            Buy(Purse);

        if (after == "a restart")
        {
            // The obstacle goes after the old game has ended, so only the new one can deliver.
            Restart(meanwhile: obstacle.Delete);
        }
        else if (after == "a reload")
        {
            // Keeps the old context in order to see when it is disposed. Removing the obstacle
            // earlier would let the old run still save the delivery.
            var before = game.Permanent;
            Scenes.Load("Awake", SceneLoadMode.Single);
            game.WaitUntil(() => before.disposed);
            obstacle.Delete();
            game.WaitFor("Play");
        }
        else
        {
            obstacle.Delete();
        }

        game.Wait(4);
        // The callback of the first purchase does not outlive a restart or reload, so "bought"
        // comes only in the same run. The "failed" of the other cases is the refused second
        // purchase.
        Assert.Equal([after == "the same run" ? "bought" : "failed"], outcomes);
        Assert.Equal((400, 0), (Coins, Unconfirmed));
    }

    [Fact]
    public void ASavedDeliveryWhoseConfirmationWasLostIsNotCreditedAgain()
    {
        Start();
        Buy(Purse);
        // Edits the books while no game runs. The state already holds the 400, so the new start
        // must confirm the payment without raising them to 800.
        Restart(meanwhile: () => File.WriteAllText(BooksFile, File.ReadAllText(BooksFile).Replace("\"IsConfirmed\":true", "\"IsConfirmed\":false")));
        Assert.Equal((400, 0), (Coins, Unconfirmed));
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData("no row")]
    [InlineData("throwing bonus")]
    [InlineData("throwing subscriber")]
    public void WhatCannotBeCreditedStaysPendingUntilAStartThatCan(string fault)
    {
        Start();
        var item = game.Permanent.content!.GetMap<ShopItemsEntry>().Values.Single(item => item.Inapps.Any(row => row.Inapp.Entry!.AppstoreId == Purse));
        // Three ways for crediting to fail: the product leads to no shop row, the bonus holds a
        // null element, or the subscriber throws.
        if (fault == "no row")
            item.Inapps.Item(0).Inapp = 0;
        else if (fault == "throwing bonus")
            item.Bonuses.Item(0).Bonus.Entry!.Elements.SetItems([null!]);
        else
            ReplaceSubscribers(_ => throw new InvalidOperationException("broken"));

        Buy(Purse);
        Assert.Equal((0, 0, 1), (outcomes.Count, Coins, Unconfirmed));
        Assert.Equal(fault == "throwing subscriber" ? 0 : 1, Told(Safe));

        // The report is uploaded, and must not hold a whole transaction id of the test store.
        Assert.DoesNotMatch("test-[0-9a-f]{32}", string.Join('\n', GameRun.Lines()));

        // The faults were made only in memory. The new start loads intact tables and delivers the
        // payment that stayed open.
        Restart();
        Assert.Equal((400, 0), (Coins, Unconfirmed));
    }

    [Fact]
    public void ARetailBuildHasNoStoreAndCreditsNothing()
    {
        Start();
        var obstacle = BlockWriting(SaveSystemController.IDENTIFIER);
        // With the state blocked, this leaves one unconfirmed payment for the retail start to
        // find.
        Buy(Purse);
        CompileConstants.RETAIL = true;
        Restart(meanwhile: obstacle.Delete);

        Assert.Equal((StoreStatus.Failed, 0, 1), (Store.Status, Coins, Unconfirmed));
        Assert.Empty(GameRun.Errors());
        // An empty text matches every message, so this demands that none was shown.
        Assert.Equal(0, Told(""));
    }

    [Fact]
    public void APaymentThatTheBooksCannotHoldFailsAndLeavesNoTrace()
    {
        Start();
        // Here the books are blocked instead, so the purchase fails at once. After the restart the
        // coins must come from the second purchase alone.
        var obstacle = BlockWriting(TestStoreBooks.Identifier);
        Buy(Purse);
        obstacle.Delete();
        Buy(Purse);
        Restart();
        Assert.Equal(["failed", "bought"], outcomes);
        Assert.Equal(400, Coins);
    }

    [Theory]
    [InlineData("{\"Payments\":[{", true)]
    [InlineData("{\u00FF", true)]
    [InlineData("{\"Payments\":[\0\0\0\0]}", true)]
    [InlineData("{\"Payments\":[{", false)]
    public void DamagedBooksAreReportedOnceTheTablesAreThereAndThePreviousCopyIsDelivered(string bytes, bool canBeSetAside)
    {
        Start();
        Restart(meanwhile: () =>
        {
            // The previous copy holds one open payment for the purse, so using it shows as 400
            // coins.
            File.WriteAllText(BooksFile + ".previous", $$"""{"Payments": [{"Product": "{{Purse}}", "Transaction": "unconfirmed"}]}""");
            File.WriteAllText(BooksFile, bytes, System.Text.Encoding.Latin1);
            // A folder under the name of the set-aside file stands in the way of the move.
            // File.Exists is false for a folder, which the check below relies on.
            if (!canBeSetAside)
                Directory.CreateDirectory(BooksFile + ".aside1");
        });

        Assert.Equal(canBeSetAside, File.Exists(BooksFile + ".aside1"));
        Assert.Single(GameRun.Lines(), line => line.Contains("are set aside") && !line.Contains("missing entry"));
        Assert.Equal((StoreStatus.Ready, 400), (Store.Status, Coins));
    }

    [Fact]
    public void RestoringCreditsAnOwnedItemOnlyToAFreshStateAndThanksNobody()
    {
        Start();
        // The starter is not consumable, so buying it a second time is refused.
        Buy(Starter);
        Buy(Starter);
        Assert.Equal(["bought", "failed"], outcomes);
        CompileConstants.IOS = true;
        game.Click("Play");
        game.Click("Settings");
        game.Click("Restore");
        game.Wait(0.5f);
        CompileConstants.IOS = false;
        // The state already has the item, so restoring reports success but leaves the coins at 800
        // and calls no purchase callback.
        Assert.Equal((800, 2, 1), (Coins, outcomes.Count, Told(Localisation.Get("Quarn_RestorePurchaseSuccess"))));
        Assert.Empty(GameRun.Errors());

        // Deletes the game state but not the books: the player starts with nothing, while the
        // store still knows the starter as owned.
        Restart(meanwhile: () => Array.ForEach(Directory.GetFiles(Path.Combine(data, "saves"), SaveSystemController.IDENTIFIER + "*"), File.Delete));
        Assert.Equal(0, Coins);
        // Restoring twice in a row must credit 800 and not 1600.
        Store.RestorePurchases(null, null);
        Store.RestorePurchases(null, null);
        game.Wait(0.5f);
        Assert.Equal(800, Coins);
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(1, "Payment system error: PurchasingUnavailable")]
    public void APlayerWhosePurchaseWasCutOffIsToldWhyTheStoreDoesNotStart(int wasCutOff, string? reason)
    {
        CompileConstants.RETAIL = false;
        File.WriteAllText(Path.Combine(data, "preferences.json"), $$"""{"NotifyPlayerAboutStoreErrors": {{wasCutOff}}}""");
        // Does without Start, because the catalogue has to be unreadable and the preference set
        // before the game begins.
        game = new Playthrough(GameSetup.Options with { DataFolder = data, Texts = new Dictionary<string, string> { [TestStore.CatalogueResource] = "damaged" } });
        game.AcceptTerms();

        // With the flag at 0 the player gets this general text from the tables, and with 1 the
        // exact reason.
        var usual = game.Permanent.content!.GetMap<ExceptionsEntry>().Values.Single(row => row.Title == ExcMap.STORE_INITIALIZATION_FAILURE).Message!;

        // A second message would hide the first at once.
        Assert.Equal((1, 1), (Told(reason ?? usual), Told("")));
    }

    /// <summary>How often the player was shown a message that begins so.</summary>
    private static int Told(string message) => GameRun.Lines().Count(line => line.Contains("Report Info " + message));

    /// <summary>Not in the constructor: the test runner would replace the host's synchronisation context before the test begins.</summary>
    private void Start()
    {
        CompileConstants.RETAIL = false;
        // Written before the game is built, so that it begins with these preferences.
        File.WriteAllText(Path.Combine(data, "preferences.json"), """{"Tutorial": 1}""");
        game = new Playthrough(Options);
        game.AcceptTerms();
        game.WaitFor("Play");
    }

    private void Buy(string product, TestStoreAnswer? answer = TestStoreAnswer.Pay)
    {
        // Set on every call, so an earlier answer does not carry over. Null leaves the dialog open
        // for the test to answer.
        TestStore.AnswerInAdvance = answer;
        Store.Purchase(product, () => outcomes.Add("bought"), () => outcomes.Add("failed"));
        game.Wait(0.5f);
    }

    private void Answer(string button)
    {
        game.Click(button);
        game.Wait(0.5f);
    }

    /// <summary>
    /// Overwrites the private field behind the event, which also removes the game's own
    /// subscribers.
    /// </summary>
    private void ReplaceSubscribers(Action<IProductHolder> subscriber) => typeof(EnginePurchasingStoreMediator)
        .GetField(nameof(IStoreMediator.PurchaseProcess), System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.SetValue(Store, subscriber);

    /// <summary>A folder where the save's next file would be written.</summary>
    private DirectoryInfo BlockWriting(string identifier) =>
        Directory.CreateDirectory(Path.Combine(data, "saves", $"{identifier}.{Environment.ProcessId}.new"));

    /// <summary>
    /// Runs meanwhile when the old game is gone and the new one does not exist yet, so files can be
    /// changed with nobody writing. Unlike Start it leaves RETAIL and the preferences as they are.
    /// </summary>
    private void Restart(Action? meanwhile = null)
    {
        game.Host.Quit();
        game.Dispose();
        meanwhile?.Invoke();
        game = new Playthrough(Options);
        game.WaitFor("Play");
        game.Wait(0.5f);
    }
}
