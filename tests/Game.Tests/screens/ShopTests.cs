/*
 * Checks the shop window within a running game: what its cells offer, what a purchase takes and
 * gives, when offers unlock or end, and how the sheet fits the screen. Start opens a game on a
 * temporary folder that belongs to the test instance, so a second Start in the same test goes on
 * from the saves of the first. The tests act by clicks, raw input or a shifted clock, then compare
 * balances and the text from Cells. That text lists the cells in order with their state, so one
 * comparison covers presence, order, badges and locks.
 */
using AdsGameLogic;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Purchasing;
using Quarn.Game.Tests.Content;
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using QuarnGameUI;
using SaveSystem;
using SharedModel;
using Shop;
using StatisticsModule;
using SystemUI;
using UniversalStatistics;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Screens;

public sealed class ShopTests : IDisposable
{
    private const int Keystone = QuarnGameContentMoney.Keystone;
    /// <summary>
    /// A key of ShopItemsEntry, like KeystoneItem, whereas Keystone above is a kind of money.
    /// </summary>
    private const int StarterItem = 6;
    private const int KeystoneItem = 8;
    /// <summary>
    /// Waited after a purchase, so that its flying icons have landed and cells that go with them
    /// have gone.
    /// </summary>
    private const float FlightSeconds = 2.5f;

    /// <summary>
    /// xUnit makes a new instance for each test case, so each case begins with an empty folder of
    /// its own.
    /// </summary>
    private readonly string data = Directory.CreateTempSubdirectory("quarn-shop-").FullName;
    /// <summary>
    /// RETAIL is static and would outlast the test. The initializer reads it before a test body can
    /// change it.
    /// </summary>
    private readonly bool wasRetail = CompileConstants.RETAIL;

    /// <summary>The cells in view. "!" marks a "new" badge, and brackets a cell that takes no click.</summary>
    private static string Cells => string.Join(' ', Seen.Part<UIShopHierarchy>("ShopWindow").FindAllBelow<ShopWidgetHierarchy>()
        .Where(cell => cell.SceneObject.ActiveInHierarchy)
        .Select(cell => (cell.canvasGroup.Interactable ? cell.Name : $"({cell.Name})") + (cell.notification!.ActiveSelf ? "!" : "")));

    /// <summary>
    /// The switch goes back first, so that it is restored even if deleting the folder throws.
    /// </summary>
    public void Dispose()
    {
        CompileConstants.RETAIL = wasRetail;
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void TheGiftComesOnceAndKeystonesOutliveLevelAndRestart()
    {
        // A block instead of a declaration, because this game must have ended before the second
        // one opens the same folder.
        using (var game = Start())
        {
            var messages = Messages(game);
            game.Click("Shop");
            game.WaitFor("BuyGift");
            game.Host.Input.Pointer(Seen.Part<RectTransform>("BuyGift").PixelRect.Center);
            // Even frames press and odd ones release, which makes 100 clicks on one spot. The gift
            // may still pay its 50 coins only once.
            for (int frame = 0; frame < 200; frame++)
            {
                // As fast as a mouse can, all through the flight and after it.
                game.Host.Input.Button(0, frame % 2 == 0);
                game.Host.Step();
            }

            Assert.Equal(50, game.Money(Coins));
            game.Give(Coins, 60);
            game.Click("BuyKeystone");
            game.Click("BuyKeystone");
            game.Click("BuyKeystones");
            game.Wait(FlightSeconds);
            // The gift's 50 and the 60 given make 110 coins. Two keystones at 50 each leave 10,
            // which is too little for the pack at 130, so the third click brings the one message
            // and no keystones.
            Assert.Equal((10, 2, "2"), (game.Money(Coins), game.Money(Keystone), Seen.Text("Counter/Amount")));
            Assert.Equal([Localisation.Get("UI_Shop_NotEnough")], messages);

            game.Click("Close");
            game.Click("Play");
            // The 2 keystones and 10 coins just seen in the shop are not part of the level's sum.
            Assert.Equal(0, game.Service<QuarnMoneyManager>().GetAllResourceValue());
            game.LoseBase();
            game.GoOn();
            Assert.Empty(GameRun.Errors());
            game.Host.Quit();
        }

        using var again = Start();
        again.Click("Shop");
        // The gift is still taken after the restart, the badges have been seen, and the counter
        // shows the 2 keystones again.
        Assert.Equal(("(Gift) Keystone Keystones Starter Purse Chest", "2"), (Cells, Seen.Text("Counter/Amount")));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void ADoubleClickOnTheShopButtonBuysNothing()
    {
        CompileConstants.RETAIL = true;
        using var game = Start();
        game.Give(Coins, 300);
        game.Click("Shop");
        game.Wait(0.3f);
        // So soon after the opening, this press could be the second half of a double click on the
        // shop button, and it must not buy. Half a second later the same press does, and 300 coins
        // less 130 leave 170.
        PressPrice();
        game.Wait(0.5f);
        Assert.Equal(300, game.Money(Coins));

        PressPrice();
        game.Wait(0.1f);
        Assert.Equal(170, game.Money(Coins));

        // Click would wait until the button answers.
        void PressPrice()
        {
            var place = Seen.Part<RectTransform>("BuyKeystones").PixelRect.Center;
            game.Do(game.Player.Drag(place, place, 0.05f));
        }
    }

    [Fact]
    public void ThanksWaitUntilThePurchaseIsOnDiskAndItsCellTakesNoSecondClick()
    {
        using var game = Start();
        game.Host.Input.Resize(1600, 900);
        game.Click("Shop");
        // A directory occupies the name of a file that saving needs, with this process's id in it.
        // Saving therefore fails until the directory is deleted below.
        var obstacle = Directory.CreateDirectory(Path.Combine(data, "saves", $"{SaveSystemController.IDENTIFIER}.{Environment.ProcessId}.new"));
        foreach (string button in (string[])["PayStarter", "PayPurse"])
        {
            game.Click(button);
            game.Click("Pay");
            game.Wait(4);
        }

        // By now a message says that nothing can be saved.
        game.Click("Dismiss");

        // The purse's purchase has replaced that of the starter, whose cell waits no longer.
        Assert.Equal("Gift! Keystone! Keystones! Crate! (Purse)! Chest!", Cells);
        Assert.Null(Scenes.Find("PurchaseComplete"));

        obstacle.Delete();
        game.Click("Thanks");
        game.Wait(FlightSeconds);
        // Both purchases are paid out, 800 coins for the starter and 400 for the purse, although
        // only one thanks is clicked. The starter's cell is gone, while the purse stays and takes
        // clicks again.
        Assert.Equal((1200, "Gift! Keystone! Keystones! Crate! Purse Chest!"), (game.Money(Coins), Cells));
    }

    [Fact]
    public void TheShopCoversTheStartWindowAndLeavesTheWaitingLevelAlone()
    {
        using var game = AtStartOf(1);
        var play = Seen.Part<RectTransform>("Play").PixelRect.Center;
        // Puts the level's objects and buildings into one text, so that a change to any of these
        // records shows up in a plain comparison.
        string Records() => string.Join('\n', [.. State(game).GetNodes<InteractiveObjectSharedModel>().Values, .. State(game).GetNodes<BuildingSharedModel>().Values.Cast<object>()]);
        string before = Records();
        // With no records at all, the comparison at the end would pass without proving anything.
        Assert.NotEqual("", before);

        game.Click("Shop");
        game.Wait(1);
        // In the start window these keys would start the level. With the shop on top they must not
        // reach it, so the window below stays StartWindow.
        game.Do(game.Player.Hold([KeyCode.Return, KeyCode.GamepadSouth], 0.1f));
        Assert.True(Canvas.ElementAt(play)!.Transform.IsChildOf(Seen.Part<RectTransform>("ShopWindow")));
        Assert.Equal((QuarnGameUiWindows.StartWindow, 0, "Coins"), (game.Window, game.Money(Coins), Seen.Widgets));

        game.Click("Close");
        game.WaitFor("Play");
        Assert.Equal(before, Records());
        Assert.Null(game.Permanent.GetSharedObject<AdsGameController>(allowLazy: false));
    }

    [Fact]
    public void WithTheShopOpenTheGiftUnlocksAtMidnightAndTheStarterGoesAfterADay()
    {
        using var game = Start();
        var clock = game.Service<ITimeManager>();
        game.Click("Shop");
        var letters = Localisation.Get("UI_TimeLetters").Split(' ');
        Assert.Equal("1" + letters[0], Seen.Text("Starter/Words/Offer/Countdown"));
        // The starter's day begins when the shop is first opened, so its end is worked out here,
        // before anything else takes time.
        int starterEnds = clock.CurrentTimestamp + TimeUtils.SECONDS_IN_ONE_DAY;
        game.Click("BuyGift");
        game.Wait(FlightSeconds);
        Assert.StartsWith("23" + letters[1], Seen.Text("Starter/Words/Offer/Countdown"));

        (int Moment, string Before, string After)[] changes =
        [
            (TimeUtils.GetDailyResetTime(clock.CurrentTimestamp), "(Gift) Keystone! Keystones! Starter! Purse! Chest!", "Gift Keystone! Keystones! Starter! Purse! Chest!"),
            (starterEnds, "Gift Keystone! Keystones! Starter! Purse! Chest!", "Gift Keystone! Keystones! Purse! Chest!"),
        ];
        // The rounds have to stay in order of time, because the clock goes on from where the last
        // round left it. The second round begins with the cells the first one ended with.
        foreach (var (moment, before, after) in changes)
        {
            // Go takes a distance, not a moment, hence the subtraction. It lands 4 seconds before
            // the change; after 2 seconds the old cells must still be there, and 4 seconds later
            // the change is 2 seconds past.
            TimeMachineDebug.Go(0, 0, 0, moment - 4 - clock.CurrentTimestamp);
            game.Wait(2);
            Assert.Equal(before, Cells);
            game.Wait(4);
            Assert.Equal(after, Cells);
        }

        game.Click("BuyGift");
        // Two gifts of 50 each. The balance is read without waiting for the flight, so the coins
        // must count before their icons land.
        Assert.Equal(100, game.Money(Coins));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheCrateComesWithItsPriceAndGoesWhenItsKeystonesHaveLanded()
    {
        CompileConstants.RETAIL = true;
        using var game = Start();
        game.Give(Coins, 260);
        game.Click("Shop");
        game.Click("BuyGift");
        // The 260 coins and the gift's 50 make 310, enough for the crate at 300, which is now in
        // the list.
        Assert.Equal("(Gift)! Keystone! Keystones! Crate!", Cells);

        game.Click("BuyCrate");
        game.Wait(1);
        // While its icons fly, the crate's cell stays in its place but takes no second click.
        Assert.Equal("(Gift)! Keystone! Keystones! (Crate)!", Cells);
        Assert.NotEmpty(Seen.Children("FlyingIcons"));
        game.Wait(FlightSeconds);
        // Of the 310 coins 10 are left, the 8 keystones have arrived, and the crate's cell has
        // gone.
        Assert.Equal(("(Gift) Keystone! Keystones!", 10, 8), (Cells, game.Money(Coins), game.Money(Keystone)));
    }

    [Fact]
    public void ARefusedCommandIsNoPurchase()
    {
        using var game = Start();
        game.Give(Coins, 50);
        game.Click("Shop");

        // The button checks its own row, and the command the sum of all.
        var item = game.Permanent.content!.Get<ShopItemsEntry>(KeystoneItem)!;
        // Repeats the price of 50 as a second row, so the sum is 100. With 50 coins each row looks
        // payable, the button lets the click through, and the command has to refuse it.
        item.Price.AddItem(new ShopItemPriceEntry { Index = 1, Price = item.Price.Item(0).Price });
        game.Click("BuyKeystone");
        game.Wait(0.5f);
        Assert.Equal((50, 0), (game.Money(Coins), game.Money(Keystone)));
        // A refusal must not start the flight either, as that would look like a purchase.
        Assert.Empty(Seen.Children("FlyingIcons"));

        // These 50 complete the sum of 100, so the same click now buys one keystone.
        game.Give(Coins, 50);
        game.Click("BuyKeystone");
        Assert.Equal(1, game.Money(Keystone));
    }

    [Fact]
    public void APaymentIsThankedAndCountedOnceAlthoughASenderThrows()
    {
        using var game = Start();
        var events = new List<string>();
        var sender = game.Service<StatisticsSender>();
        // Only the two kinds of purchase events leave a text in the list; the others add nothing.
        // The order of the list is therefore the order of the purchase's steps.
        sender.SendEvent = sent => events.AddRange(sent.eventArguments switch
        {
            IapProcessingStatisticsArgs processing => [processing.status!],
            IapStatisticsArgs paid => [FormattableString.Invariant($"{paid.itemId} {paid.amount} {paid.currency} no. {paid.payments}, token {paid.validationToken is { Length: > 0 }}")],
            _ => [],
        });
        // This sender fails on the payment, which must keep neither the other sender from its
        // event nor the player from coins and thanks.
        sender.SendPurchaseEvent = _ => throw new InvalidOperationException("The sender is broken.");

        game.Click("Shop");
        // The canceled round comes first to show that it takes no payment number: the paid one
        // after it is still no. 1.
        foreach (string answer in (string[])["Cancel", "Pay"])
        {
            game.Click("PayStarter");
            game.Click(answer);
        }

        game.WaitUntil(() => Scenes.Find("PurchaseComplete") != null);
        var starter = game.Service<IStoreMediator>().GetAvailableProducts()[Installation.ProductId("starter")];
        // The expected text is built from the store's own price and currency. Like the recorded
        // one it uses the invariant culture, so the decimal sign does not depend on the machine.
        var payment = FormattableString.Invariant($"starter {(float)starter.localizedPrice} {starter.isoCurrencyCode} no. 1, token True");
        Assert.Equal(["start", "canceled", "start", "complete", payment], events);
        Assert.Equal((800, "Gift! Keystone! Keystones! Crate! (Starter)! Purse! Chest!"), (game.Money(Coins), Cells));
    }

    [Theory]
    [InlineData("Pay", 800)]
    [InlineData("Cancel", 0)]
    public void AnOfferThatEndsUnderTheStoresDialogStillEndsItsPurchase(string answer, int coins)
    {
        using var game = Start();
        game.Click("Shop");
        game.Click("PayStarter");
        game.WaitFor(answer);
        // Two days go well past the offer's one day while the store's dialog is still open.
        TimeMachineDebug.Go(days: 2, 0, 0, 0);
        game.Wait(3);
        game.Click(answer);
        // A canceled purchase gives no coins and has no thanks to click. A paid one keeps its
        // cell, locked, until the coins have flown.
        if (coins > 0)
        {
            game.Click("Thanks");
            Assert.Contains("(Starter)", Cells);
        }

        game.Wait(FlightSeconds);
        Assert.Equal(coins, game.Money(Coins));
        // However the dialog was answered, the ended offer must be gone once its purchase is over.
        Assert.DoesNotContain("Starter", Cells);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void RetailOffersNothingForRealMoneyAndStartsNoDiscount()
    {
        CompileConstants.RETAIL = true;
        using var game = Start();
        var messages = Messages(game);
        game.Click("Shop");
        game.Wait(2);

        Assert.Equal("Gift! Keystone! Keystones!", Cells);
        Assert.Null(Scenes.Find("Section3"));
        // A hidden cell would not be enough: without a record for the starter, its discount has
        // not begun at all.
        Assert.Null(State(game).GetNode<ShopItemSharedModel>(RecordKey.Of(StarterItem)));
        Assert.Empty(messages.Concat(GameRun.Errors()));
    }

    [Theory]
    [InlineData(false, true, 1053)]
    [InlineData(true, false, 512)]
    public void TheSheetFollowsAResizeAndScrollsOnlyWhereItHasTo(bool isRetail, bool scrollsUpright, float widePixels)
    {
        CompileConstants.RETAIL = isRetail;
        using var game = Start();
        game.Give(Coins, 300);
        game.Click("Shop");
        // The wide screen comes first and never scrolls. The upright one stays in force after the
        // loop, for the wheel test below.
        foreach (var (width, height, scrolls, pixels) in ((int, int, bool, float)[])[(1600, 900, false, widePixels), (720, 1280, scrollsUpright, 560)])
        {
            game.Host.Input.Resize(width, height);
            game.Wait(1);
            var (sheet, list, content) = (Area("ShopWindow/Sheet"), Area("Paper/List"), Area("List/Content"));
            Assert.InRange(list.Width, pixels - 20, pixels + 20);
            Assert.InRange(sheet.Top, 0, Area("Coins").Y);
            // One pixel of excess is put down to rounding and does not count as a list that
            // scrolls.
            Assert.Equal((scrolls, list.Width), (content.Height > list.Height + 1, content.Width));
        }

        var scroll = Seen.Part<ScrollView>("Paper/List");
        game.Host.Input.Pointer(Area("Keystone/Picture").Center);
        game.Host.Input.Wheel(-10);
        game.Wait(1);
        // Position 1 is the top of the list and 0 its end. Where there is nothing to scroll, the
        // wheel must leave it at 1.
        Assert.Equal(scrollsUpright ? 0 : 1, scroll.NormalizedPosition.Y);

        // Too few coins lead back to the gift, also while the game's time stands still.
        game.Give(Coins, -299);
        Time.Scale = 0;
        // Only 1 of the 300 coins is left, so this click cannot buy. It has to bring the list back
        // to its top instead.
        game.Click("BuyKeystone");
        game.Wait(1);
        Assert.Equal(1, scroll.NormalizedPosition.Y, 0.001f);

        // In a wide window, too, a longer list leaves the coins in view.
        Seen.Part<VerticalLayout>("Content/ForCoins").Spacing = 2000;
        game.Host.Input.Resize(1600, 900);
        game.Wait(1);
        Assert.InRange(Area("ShopWindow/Sheet").Top, 0, Area("Coins").Y);

        static Rect Area(string path) => Seen.Part<RectTransform>(path).PixelRect;
    }

    private static ISharedModelManager State(Playthrough game) => game.Service<SharedModelManager>();

    /// <summary>
    /// Collects messages from the moment of the call onwards, so it must be called before the
    /// clicks whose messages are checked.
    /// </summary>
    private static List<string> Messages(Playthrough game)
    {
        var messages = new List<string>();
        game.Service<MessageBroadcaster>().MessageAdded += message => messages.Add(message.Message);
        return messages;
    }

    private Playthrough Start()
    {
        // An empty folder means that no game has run here and the terms will be asked for. This
        // has to be read before the Playthrough is made, because a running game may write to the
        // folder.
        bool isNew = !Directory.EnumerateFileSystemEntries(data).Any();
        return new Playthrough(data).After(game =>
        {
            if (isNew)
                game.AcceptTerms();
            game.WaitFor("Play");
        });
    }
}
