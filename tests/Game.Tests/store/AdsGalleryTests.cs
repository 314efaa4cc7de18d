/*
 * Clicks through the gallery scene and the offer demo to check that ads, tickets, the wheel, links
 * and conditions pay or change exactly what they should. Most tests call OpenGallery, which
 * returns a host whose shop is ready, then click by name and compare Coins before and after.
 * Balances, events and conditions are all read from the context named Permanent, which exists only
 * while a host runs, so a host has to be started before any of these helpers is used.
 */
using System.Numerics;
using Ads;
using AdsContent;
using AdsGameLogic;
using Conditions;
using Conditions.test;
using MoneySharedLogic;
using Quarn.Gallery;
using Quarn.Game.Tests.Screens;
using SharedModel;

namespace Quarn.Game.Tests.Store;

/// <summary>Ads, wheel, links and conditions, clicked through in the scenes that show them.</summary>
public sealed class AdsGalleryTests
{
    private const int Tickets = 4;
    private const string WatchHandful = "WatchItem";

    /// <summary>
    /// Looked up anew on each read, so a test gets the context of its own host and not one kept
    /// from an earlier test. Throws if there is none.
    /// </summary>
    private static Context Permanent => Context.root.TryFindContext("Permanent", out var found) ? found : throw new InvalidOperationException();

    private static int Coins => Balance(Playthrough.Coins);

    [Fact]
    public void AFinishedAdPaysItsOwnButtonOnceAndASkippedOneNobody()
    {
        using var host = OpenGallery();
        int before = Coins;
        // Neither a skipped ad nor a finished interstitial or offerwall may pay, so the balance is
        // compared only after all four.
        Watch(host, WatchHandful, "Skip");
        Watch(host, "Rewarded", "Skip");
        Watch(host, "Interstitial", "Finish");
        Watch(host, "Offerwall", "Finish");
        Assert.Equal(before, Coins);

        Watch(host, "Rewarded", "Finish");
        // Repeats the reward signal after the ad has been paid. The balance must hold one reward
        // and not two.
        Permanent.GetSharedObject<IAdPluginController>().OnRewarded(AdUnit.Rewarded);
        Assert.Equal(before + AdsPanel.Reward, Coins);

        // Switches the loaded state of the ads off, so that Rewarded opens nothing. The second
        // click switches it on again.
        host.Click("Loaded");
        host.Click("Rewarded");
        Assert.Null(Scenes.Find("TestAd"));
        host.Click("Loaded");
        Watch(host, WatchHandful, "Finish");
        Assert.Equal(before + AdsPanel.Reward + 100, Coins);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void ATicketIsSpentInPlaceOfAnAdAndAHandlerStopsOnlyItsOwnAd()
    {
        using var host = OpenGallery();
        // The subscription lasts for this one click. The Watch that follows would throw if the ad
        // were still held back, because it has to find Skip.
        using (Permanent.events.Subscribe<AdsButtonWithNoTicketsGlobalEvent>(() => AdsButtonWithNoTicketsGlobalEvent.breakLogic = true))
            host.Click(WatchHandful);
        Assert.Null(Scenes.Find("TestAd"));
        Watch(host, WatchHandful, "Skip");

        // Of two tickets one is spent: the button pays its 100 at once, no ad opens, and one
        // ticket is left.
        Permanent.GetSharedObject<ISharedCommandsManager>().Add(new AddMoneyCommand(Tickets, 2, "test"));
        int before = Coins;
        host.Click(WatchHandful);
        Assert.Null(Scenes.Find("TestAd"));
        Assert.Equal((before + 100, 1), (Coins, Balance(Tickets)));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheWheelPaysWhatItShowsOnceHoweverOftenItIsClicked()
    {
        using var host = OpenGallery();
        // The wheel has to turn and pay while game time stands still.
        Time.Scale = 0;
        int adsAsked = 0;
        Permanent.events.Subscribe<ShowAdsGlobalEvent>(() => adsAsked++);
        HashSet<int> prizes = [];
        for (int spin = 1; spin <= 3; spin++)
        {
            // Waits until the wheel shows a prize not yet won, so the three spins cover three
            // different prizes.
            Assert.True(host.StepUntil(() => !prizes.Contains(Prize()), 600));
            int before = Coins;
            host.Click("Spin");
            // Read right after the click, and this is the sum that must be paid. The second click
            // may neither change it nor ask for another ad, so adsAsked ends at 3.
            int shown = Prize();
            host.Click("Spin");
            host.StepUntil(() => Scenes.Find("Finish") is not null, 600);
            host.Click("Finish");
            Assert.Equal(before + shown, Coins);
            prizes.Add(shown);
        }

        Assert.Equal((3, 3), (adsAsked, prizes.Count));
        Assert.Empty(GameRun.Errors());

        static int Prize() => int.Parse(Seen.Text("Spin/Text").Split(' ')[0]);
    }

    /// <summary>
    /// The weights share out 180 degrees. With "1 1 2" the shares end at 45, 90 and 180, yet 45.5
    /// still counts for the first cell and 46.5 for the second. Eight equal weights take 22.5
    /// degrees each, so the five visible cells end at 112.5 and 150 hits none.
    /// </summary>
    [Theory]
    [InlineData("1 1 2", "0:2 45.5:2 46.5:3 90.5:3 91.5:2 180:2")] // the third cell repeats the first multiplier
    [InlineData("1", "0:2 90:2 180:2")]
    [InlineData("1 1 1 1 1 1 1 1", "22.5:2 23.5:3 45.5:3 46.5:2 89.99:3 150:1")] // only five cells have a view, and 1 is no cell
    public void ABorderOfTheWheelBelongsToTheEarlierCell(string weights, string expected)
    {
        using var host = OpenGallery();
        var row = new AdBoostersEntry { PointerSpeed = 1 };
        row.CreateLinks();
        // Multipliers alternate between 2 and 3, so two neighbours always differ and the border
        // between them can be seen in the result.
        row.Cells.SetItems([.. weights.Split(' ').Select((weight, i) => new AdBoosterCellsEntry { Weight = int.Parse(weight), Multiplier = 2 + i % 2 })]);
        var view = Seen.Part<AdButtonBaseHierarchy>("Spin");
        using var wheel = new AdBoosterController(view, Permanent);
        wheel.Setup(row, new MoneyBatch(Playthrough.Coins, 50));

        Assert.Equal(Math.Min(row.Cells.Count, 5), view.AdBooster!.Cells.Count(cell => cell.SceneObject.ActiveSelf));
        // Puts the measured multipliers into the form of the expected string, so that a failure
        // shows all angles at once.
        Assert.Equal(expected, string.Join(' ', expected.Split(' ').Select(pair => pair.Split(':')[0]).Select(angle =>
        {
            view.AdBooster.Pointer.Transform.LocalEulerAngles = new Vector3(0, 0, -float.Parse(angle, System.Globalization.CultureInfo.InvariantCulture));
            return $"{angle}:{wheel.TryGetBoosterModifier()}";
        })));
    }

    [Fact]
    public void LinksStandInTheirOrderAndOpenTheirAddresses()
    {
        using var host = OpenGallery();
        Assert.Equal(3, Seen.Children("Links/Content").Count());
        host.Click("Link 1");
        host.Click("Link 3");
        Assert.Equal(["https://example.com/news", "https://example.com/videos"], host.OpenedUrls);
    }

    [Fact]
    public void EachConditionFollowsItsButton()
    {
        using var host = OpenGallery();
        // Reads the four conditions 9000 to 9003 afresh on each call, so the same function serves
        // before and after the clicks.
        bool[] Results() => [.. Enumerable.Range(9000, 4).Select(id => Permanent.content!.Get<ConditionalObjectsEntry>(id)!.Fulfilled)];
        Assert.DoesNotContain(true, Results());

        foreach (string button in (string[])["Money", "Test group", "Start offer", "+1 day", "+1 day"])
            host.Click("Conditions/Content/" + button);
        // Seventy frames are a little more than a second, which gives the conditions time to
        // follow the clicks.
        host.Step(70);
        Assert.DoesNotContain(false, Results());
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheOfferDemoShowsACardAndSavesLoadsAndResets()
    {
        using var host = GameRun.Start(nameof(OfferConditionsDemo));
        // Presses the keys one after another, ten frames apart, and describes what is shown then.
        // Without keys it only waits for the view.
        string After(params KeyCode[] keys)
        {
            foreach (var key in keys)
            {
                host.Input.Key(key, true);
                host.Step();
                host.Input.Key(key, false);
                host.Step(10);
            }

            Assert.True(host.StepUntil(() => Scenes.Find("Offers/Balance") is not null, 600));
            // Two children of Offers are not cards, so they are subtracted.
            return $"{Seen.Text("Offers/Balance")}, cards: {Seen.Children("Offers").Count() - 2}";
        }

        Assert.Equal("Money 1: 0, cards: 0", After());
        // Each Up adds 10. S saves between the two, at 10 with one card, which is why L brings
        // back 10 and not 20.
        Assert.Equal("Money 1: 20, cards: 1", After(KeyCode.Up, KeyCode.O, KeyCode.S, KeyCode.Up));
        Assert.Equal("Money 1: 10, cards: 1", After(KeyCode.L));
        Assert.Equal("Money 1: 0, cards: 0", After(KeyCode.R));
        Assert.Equal("Money 1: 0, cards: 1", After(KeyCode.O));
        Assert.Empty(GameRun.Errors());
    }

    private static int Balance(int money) => MoneyUtils.GetValue(Permanent.GetSharedObject<ISharedModelManager>(), money);

    private static HeadlessHost OpenGallery()
    {
        var host = GameRun.Start(nameof(GalleryShop));
        // Waits at most 600 frames for the shop, then gives it 60 more to settle before anything
        // is clicked.
        host.StepUntil(() => Scenes.FindFirst<GalleryShop>() is { IsReady: true }, 600);
        host.Step(60);
        return host;
    }

    /// <summary>
    /// The ending is a button of the ad itself. Click throws if it cannot be pressed, so each call
    /// also proves that the ad opened.
    /// </summary>
    private static void Watch(HeadlessHost host, string button, string ending)
    {
        host.Click(button);
        host.Click(ending);
    }
}
