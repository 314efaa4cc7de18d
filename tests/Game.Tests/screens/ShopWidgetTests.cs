/*
 * Checks shop cards, money widgets and purchase buttons in small scenes, without a playthrough. A
 * test first starts a host, through StartGallery or with the demo scene, because Permanent and the
 * helpers built on it read from the context of the running game. NameOf and PriceOf take the
 * expected texts from the loaded content and the store, so they follow the language and currency
 * in use. TextsOf reads what a card really shows, as one line to compare with them.
 */
using MoneyContent;
using MoneyModule;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using Purchasing;
using Quarn.Gallery;
using Quarn.Game.Tests.Content;
using SharedModel;
using Shop;
using SpriteAtlasModule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Screens;

/// <summary>Cards and money widgets outside the shop, as the gallery and the demo scene have them.</summary>
public sealed class ShopWidgetTests
{
    private const int Tickets = 4;
    private const int HandfulItem = 1;
    private const int PurseItem = 2;
    /// <summary>
    /// Equal to Tickets in value only: this is a key of ShopItemsEntry, the other one of
    /// MoneyEntry.
    /// </summary>
    private const int TicketsItem = 4;
    private const int StarterItem = 6;

    /// <summary>
    /// Looked up on each use instead of being kept, so that it belongs to the host running now. It
    /// throws if the context is not there.
    /// </summary>
    private static Context Permanent => Context.root.TryFindContext("Permanent", out var found) ? found : throw new InvalidOperationException();

    [Fact]
    public void CardsShowOnlyWhatTheirRowsGive()
    {
        using var host = StartGallery();
        var worth = Localisation.Get("Offer_DiscountLabel").Replace("%amount%", "3");
        (string Card, string Texts)[] cards =
        [
            ("Handful", $"{NameOf(HandfulItem)}|+100|{Localisation.Get("UI_Shop_Free")}"),
            ("Tickets", $"{NameOf(TicketsItem)}|+3|300"),
            ("Unknown", $"{NameOf(StarterItem)}|+800|???"),
            ("Discount", $"{NameOf(PurseItem)}|+400|200|{worth}|{PriceOf("coins_chest")}|{PriceOf("coins_purse")}"),
        ];
        // The whole line is compared, so a label too many or in the wrong place fails just like a
        // wrong text.
        Assert.All(cards, card => Assert.Equal(card.Texts, TextsOf(card.Card)));
    }

    [Fact]
    public void ATicketPaysForTheHandfulWhichIsThenLockedForItsTime()
    {
        using var host = StartGallery();
        var forTicket = $"{NameOf(HandfulItem)}|+100|{Localisation.Get("UI_Shop_Get")}";
        host.ClickWhenStill("Tickets/Item/Price/Buttons/BuyItem");
        // With tickets in hand, the same card no longer offers itself as free but asks for a
        // ticket.
        Assert.Equal(forTicket, TextsOf("Handful"));

        host.ClickWhenStill("Handful/Item/Price/Buttons/WatchItem");
        // Of the 3 tickets bought one is spent, which leaves 2. The card now shows its lock of
        // five minutes in place of the button's text.
        Assert.Equal((100, 2, $"{NameOf(HandfulItem)}|+100|5m"), (Balance(Coins), Balance(Tickets), TextsOf("Handful")));

        TimeMachineDebug.Go(0, 0, minutes: 5, 0);
        // The clock has jumped to the end of the lock. These steps give the card the time to
        // notice it.
        host.Step(70);
        Assert.Equal(forTicket, TextsOf("Handful"));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AMoneyWidgetShowsTheLastValueInFullAndWarnsUntilItCanBePaid()
    {
        using var host = StartGallery();
        var label = Seen.Part<Label>("Price 3/Text");
        var widget = new UIMoneyWidget(label, Permanent) { prefix = "x", notEnoughColor = Color.Clear };
        // The batch holds two amounts, and only the last, 1500 tickets, is to be shown. None are
        // owned yet, hence the warning color.
        widget.Init(new MoneyBatch([new(Coins, 100), new(Tickets, 1500)]));
        var icon = Permanent.GetSharedObject<IconsSpriteManager>().GetIconSprite(Permanent.content!.Get<MoneyEntry>(Tickets)!.Icon);
        Assert.Equal(($"x1500 {icon}", Color.Clear), (label.Text, label.Color));

        MoneyDebug.AddMoney(Tickets, 1500);
        // Moves the icon in front of the number, while the prefix stays before both. Like the new
        // balance, this is expected to show after Update.
        widget.iconArgs.first = true;
        widget.Update();
        Assert.Equal(($"x{icon} 1500", Color.White), (label.Text, label.Color));

        // An empty batch has no price to show, so the label's whole object is switched off.
        widget.Init(new MoneyBatch());
        Assert.False(label.SceneObject.ActiveSelf);
    }

    [Fact]
    public void APriceFollowsTheTextsOfItsButton()
    {
        using var host = StartGallery();
        var label = Seen.Part<Label>("Price 3/Text");
        var hierarchy = label.SceneObject.AddComponent<UniversalPurchaseButtonHierarchy>(button => button.priceLabel = label);
        using var button = new UniversalPurchaseButton(hierarchy, Permanent);
        button.Init(new MoneyBatch(Coins, 100), notEnoughColor: null);
        var texts = new UniversalPurchaseButtonLocalization();
        button.SetLocalization(texts);
        // The texts are changed after the button has received them. The check passes only if
        // Update reads this same object again instead of an earlier copy.
        texts.pricePrefix = "only ";
        button.Update();
        Assert.StartsWith("only 100", label.Text);
    }

    [Fact]
    public void AFlightThatNoCounterTakesEndsAtOnceAndAMissingTemplateIsReported()
    {
        using var host = GameRun.Start(nameof(ShopWidgetDemo));
        Assert.True(host.StepUntil(() => Scenes.Find("WatchItem") != null, 600));
        host.ClickWhenStill("WatchItem");
        Assert.Equal(100, Balance(Coins));
        Assert.Empty(GameRun.Errors());

        var (item, canvas, landings) = (Permanent.content!.Get<ShopItemsEntry>(TicketsItem)!, Seen.Part<RectTransform>("MainUI"), 0);
        using (var widget = new ShopWidgetConstructor(item, Permanent, canvas))
            widget.GetComponent<ShopConstructorFlyingIconsComponent>()!.SendFlyingIcons(0, () => landings++);
        // No step has run since the icons were sent, so the callback must have come by the time
        // the widget was disposed, and just once.
        Assert.Equal(1, landings);

        var reports = new List<string?>();
        Exc.ExceptionReceived += report => reports.Add(report.title);
        // Changes the loaded row itself, so the next widget made from it looks for a template that
        // does not exist. That must lead to one report and not to an exception.
        item.TemplateName = "Round";
        new ShopWidgetConstructor(item, Permanent, canvas).Dispose();
        Assert.Equal(["Shop item 4 template 'Round' not found"], reports);
    }

    /// <summary>
    /// Waits up to 600 steps until the gallery is ready, then runs 30 more. The caller owns the
    /// host and has to dispose it.
    /// </summary>
    private static HeadlessHost StartGallery()
    {
        var host = GameRun.Start(nameof(GalleryShop));
        host.StepUntil(() => Scenes.FindFirst<GalleryShop>() is { IsReady: true }, 600);
        host.Step(30);
        return host;
    }

    private static int Balance(int money) => MoneyUtils.GetValue(Permanent.GetSharedObject<ISharedModelManager>(), money);

    private static string NameOf(int item) => Permanent.content!.Get<ShopItemsEntry>(item)!.Label.Item(0).Text!;

    private static string PriceOf(string product) =>
        StoreInappsValidateUtils.GetProductLocalizedPrice(Permanent.GetSharedObject<IStoreMediator>().GetAvailableProducts()[Installation.ProductId(product)]);

    /// <summary>
    /// Joins the card's label texts with bars and leaves out labels named Countdown. A lock time
    /// such as 5m comes from another label and stays in.
    /// </summary>
    private static string TextsOf(string card)
    {
        var labels = new List<Label>();
        Scenes.Find($"Content/{card}")!.GetComponentsInChildren(labels);
        return string.Join('|', labels.Where(label => label.Name != "Countdown").Select(label => label.Text));
    }
}
