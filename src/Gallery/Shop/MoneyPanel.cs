/*
 * Builds price widgets, a bonus widget, a tooltip text and a button that adds coins, all reading
 * the player's shared model. The constructor fills the list of prices and the tooltip label, then
 * subscribes to money changes and calls Refresh once for the first picture. Later, the button
 * sends a command, and the money event leads back to Refresh, so the button itself updates no
 * widget.
 */
using System.Numerics;
using Bonuses;
using MoneyModule;
using MoneySharedLogic;
using SharedModel;
using Shop;
using UIActionsBusModule;
using UIModule;

namespace Quarn.Gallery;

/// <summary>Money widgets in both modes, a bonus widget and a tooltip, which follow the player's coins.</summary>
internal sealed class MoneyPanel : DisposableList
{
    private const int Coins = QuarnGameContentMoney.Coins;
    private const int Tickets = 4;
    /// <summary>
    /// The id of a bonus row, not of a money type, though its number equals that of Tickets.
    /// </summary>
    private const int TicketsBonus = 4;
    private const int Step = 300;
    private const float PlatesY = -325;
    private const float LineY = -440;

    private static readonly Color TooDear = new(1, 0.45f, 0.55f);

    private readonly InterfacePage page;
    private readonly RectTransform area;
    private readonly Context context;
    private readonly List<UIMoneyWidget> prices = [];
    private readonly Label toolTip;

    public MoneyPanel(InterfacePage page, RectTransform area, Context context)
    {
        (this.page, this.area, this.context) = (page, area, context);
        var commands = context.GetSharedObject<ISharedCommandsManager>();
        // An empty purse gets 300 coins, so that the price of 1 can be paid while 15000 is still
        // too dear.
        if (Balance(Coins) <= 0)
            commands.Add(new AddMoneyCommand(Coins, Step, "gallery"));

        // The first two prices have an icon object beside the label, the last two only a label.
        // Each pair shows 1 and 15000, so both the affordable and the too dear look appear in
        // either mode.
        AddPrice(new UIMoneyWidget(AddSlot(AddDarkPlate(0), Color.White), context, ""), 1);
        AddPrice(new UIMoneyWidget(AddSlot(AddDarkPlate(1), Color.White), context, ""), 15000);
        AddPrice(new UIMoneyWidget(AddNumber(AddDarkPlate(2), Color.White), context) { iconArgs = { first = true } }, 1);
        AddPrice(new UIMoneyWidget(AddNumber(AddDarkPlate(3), Color.White), context), 15000);

        var bonus = InterfacePage.Area("Bonus", area, new Vector2(140, LineY), new Vector2(200, 90));
        AddDisposable(new UIBonusWidget([AddSlot(bonus, Palette.Ink)], context)).InitBonus(context.content!.Get<BonusEntry>(TicketsBonus)!);

        // The text is made anew at each request, so it holds the balances of that moment and not
        // those of the constructor.
        context.GetSharedObject<MoneyToolTipProvider>().SetProvider(Coins, () => $"You have {Balance(Coins)} coins, {Balance(Tickets)} tickets");
        toolTip = page.Text("", area, new Vector2(-360, LineY), 38, Palette.Ink, Alignment.Left);
        var more = page.Button($"+{Step} coins", area, new Vector2(420, LineY), new Vector2(330, 140));
        AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(more, () => commands.Add(new AddMoneyCommand(Coins, Step, "gallery"))));

        // Comes after the label and the prices are made, because Refresh uses both.
        Subscribe(context.events.Subscribe<MoneyChangedGlobalEvent>(Refresh));
        Refresh();
    }

    private int Balance(int money) => MoneyUtils.GetValue(context.GetSharedObject<ISharedModelManager>(), money);

    private void AddPrice(UIMoneyWidget widget, int amount)
    {
        // Set before Init, so the first price is already shown with this colour in place.
        widget.notEnoughColor = TooDear;
        widget.Init(Coins, amount);
        prices.Add(AddDisposable(widget));
    }

    /// <summary>Adds a dark background, since an affordable price turns white.</summary>
    private RectTransform AddDarkPlate(int index)
    {
        // Indexes 0 to 3 give x of -435, -145, 145 and 435. Plates 269 wide at steps of 290 leave
        // gaps of 21.
        var plate = InterfacePage.Picture($"Price {index}", area, page.Art.Bar, new Vector2((index - 1.5f) * 290, PlatesY), ImageKind.Sliced, new Vector2(269, 90));
        plate.SceneObject.GetComponent<Image>()!.Color = Palette.Enemy.Top;
        return plate;
    }

    private Label AddNumber(RectTransform parent, Color colour) => page.Text("", parent, default, 48, (Color32)colour, isHeavy: true);

    private LabelIconHierarchy AddSlot(RectTransform parent, Color colour)
    {
        var row = parent.SceneObject.AddComponent<HorizontalLayout>();
        (row.Spacing, row.Alignment) = (10, Alignment.Center);
        var icon = InterfacePage.Picture("Icon", parent, null, default, size: new Vector2(56)).SceneObject.GetComponent<Image>()!;
        return parent.SceneObject.AddComponent<LabelIconHierarchy>(slot => (slot.Icon, slot.Label) = (icon, AddNumber(parent, colour)));
    }

    private void Refresh()
    {
        prices.ForEach(price => price.Update());
        // The label is emptied when the provider has no tooltip for coins.
        toolTip.Text = context.GetSharedObject<MoneyToolTipProvider>().GetToolTip(Coins, out string? text) ? text : "";
    }
}
