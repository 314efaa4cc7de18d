using MoneyModule;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using Quarn.Gallery;
using SharedModel;
using Shop;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Screens;

/// <summary>Cards and money widgets outside the shop, as the gallery and the demo scene have them.</summary>
public sealed class ShopWidgetTests
{
    private const int Tickets = 4;

    private static Context Permanent => Context.root.TryFindContext("Permanent", out var found) ? found : throw new InvalidOperationException();

    [Fact]
    public void CardsShowOnlyWhatTheirRowsGive()
    {
        using var host = StartGallery();
        (string Card, string Texts)[] cards =
        [
            ("Handful", "Handful of coins|+100|Free"),
            ("Tickets", "Three tickets|+3|300"),
            ("Unknown", "Starter set|+800|???"),
            ("Discount", "Purse of coins|+400|200|Worth 3×|$2.99|$0.99"),
        ];
        Assert.All(cards, card => Assert.Equal(card.Texts, TextsOf(card.Card)));
    }

    [Fact]
    public void ATicketPaysForTheHandfulWhichIsThenLockedForItsTime()
    {
        using var host = StartGallery();
        host.ClickWhenStill("Tickets/Item/Price/Buttons/BuyItem");
        Assert.Equal("Handful of coins|+100|Get", TextsOf("Handful"));

        host.ClickWhenStill("Handful/Item/Price/Buttons/WatchItem");
        Assert.Equal((100, 2, "Handful of coins|+100|5m"), (Balance(Coins), Balance(Tickets), TextsOf("Handful")));

        TimeMachineDebug.Go(0, 0, minutes: 5, 0);
        host.Step(70);
        Assert.Equal("Handful of coins|+100|Get", TextsOf("Handful"));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AMoneyWidgetShowsTheLastValueInFullAndWarnsUntilItCanBePaid()
    {
        using var host = StartGallery();
        var label = Seen.Part<Label>("Price 3/Text");
        var widget = new UIMoneyWidget(label, Permanent) { prefix = "x", notEnoughColor = Color.Clear };
        widget.Init(new MoneyBatch([new(Coins, 100), new(Tickets, 1500)]));
        Assert.Equal(("x1500 <sprite=\"icon4\" index=0>", Color.Clear), (label.Text, label.Color));

        MoneyDebug.AddMoney(Tickets, 1500);
        widget.iconArgs.first = true;
        widget.Update();
        Assert.Equal(("x<sprite=\"icon4\" index=0> 1500", Color.White), (label.Text, label.Color));

        widget.Init(new MoneyBatch());
        Assert.False(label.SceneObject.ActiveSelf);
    }

    [Fact]
    public void AFlightThatNoCounterTakesEndsAtOnceAndAMissingTemplateIsReported()
    {
        using var host = GameRun.Start(nameof(ShopWidgetDemo));
        Assert.True(host.StepUntil(() => Scenes.Find("WatchItem") != null, 600));
        host.ClickWhenStill("WatchItem");
        Assert.Equal(100, Balance(Coins));
        Assert.Empty(GameRun.Errors());

        var (item, canvas, landings) = (Permanent.content!.Get<ShopItemsEntry>(Tickets)!, Seen.Part<RectTransform>("MainUI"), 0);
        using (var widget = new ShopWidgetConstructor(item, Permanent, canvas))
            widget.GetComponent<ShopConstructorFlyingIconsComponent>()!.SendFlyingIcons(0, () => landings++);
        Assert.Equal(1, landings);

        var reports = new List<string?>();
        Exc.ExceptionReceived += report => reports.Add(report.title);
        item.TemplateName = "Round";
        new ShopWidgetConstructor(item, Permanent, canvas).Dispose();
        Assert.Equal(["Shop item 4 template 'Round' not found"], reports);
    }

    private static HeadlessHost StartGallery()
    {
        var host = GameRun.Start(nameof(GalleryShop));
        host.StepUntil(() => Scenes.FindFirst<GalleryShop>() is { IsReady: true }, 600);
        host.Step(30);
        return host;
    }

    private static int Balance(int money) => MoneyUtils.GetValue(Permanent.GetSharedObject<ISharedModelManager>(), money);

    private static string TextsOf(string card)
    {
        var labels = new List<Label>();
        Scenes.Find($"Content/{card}")!.GetComponentsInChildren(labels);
        return string.Join('|', labels.Where(label => label.Name != "Countdown").Select(label => label.Text));
    }
}
