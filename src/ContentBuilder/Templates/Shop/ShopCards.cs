/*
 * Builds the cards of shop items, both inside the shop window and as templates of their own.
 * AddUpright and AddWide each start with AddCard, which makes the background and the card's main
 * component, and then place the same building blocks differently: name, amount, price, in-app
 * button and badge. Each block creates its nodes and stores them in the component that the game
 * works with. The card's name is passed down to the buttons, so it must differ between the cards
 * of one window for scripts to tell them apart.
 */
using System.Numerics;
using AdsGameLogic;
using Shop;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>
/// The two cards of a shop item. Each has the buttons for every way to pay, and the game hides those that the item has no row for.
/// Scripts find them as "Buy", "Pay" and "Watch", followed by the card's name.
/// </summary>
internal sealed class ShopCards(Kit kit)
{
    public const string Item = "Item";
    public const string WideItem = "WideItem";
    /// <summary>
    /// ShopWindow also uses this as the width of its columns, so a change here widens the whole
    /// shop.
    /// </summary>
    public const float WideWidth = 840;
    public const float WideHeight = 240;
    public const float Height = 480;

    /// <summary>The valid values of a shop item's "prefab_name".</summary>
    public static readonly string[] Names = [Item, WideItem];

    /// <summary>
    /// Fits three cards into a row of the shop: 3 * 269 plus two gaps of 16 is 839, of the 840
    /// available.
    /// </summary>
    private const float Width = 269;
    private const float PictureSize = 192;
    private const float ButtonHeight = 112;
    private const float WideButtonWidth = 264;
    private const float Padding = 24;

    /// <summary>True only for the standalone templates. In the shop the button would start the ads controller, and the shipped game has no ads.</summary>
    public bool HasAdButton { get; init; }

    /// <summary>
    /// The theme's cargo colours must have an entry for this id, or the lookup throws.
    /// </summary>
    private TopAndEdge Ember => kit.Colours.Cargo[Tables.GameIds.Ember];

    /// <summary>
    /// The card is the root here, so it has no parent. Its name makes the buttons "BuyItem",
    /// "PayItem" and "WatchItem".
    /// </summary>
    public static Component MakeItem(Kit kit) => new ShopCards(kit) { HasAdButton = true }.AddUpright(null, Item, Spot.Sized(Width, Height));

    public static Component MakeWideItem(Kit kit) => new ShopCards(kit) { HasAdButton = true }.AddWide(null, WideItem, Spot.Sized(WideWidth, WideHeight));

    /// <summary>Adds an upright card. From the top: picture, name, amount, button.</summary>
    public ShopWidgetHierarchy AddUpright(Component? parent, string name, Spot spot)
    {
        var card = AddCard(parent, name, spot);
        // From the top, the picture takes 22 to 214, the name 218 to 268 and the amount 270 to
        // 330. On a card 480 high the button takes 344 to 456.
        card.image = card.Picture("Picture", null, Spot.At(Alignment.Upper, 0, 22, PictureSize, PictureSize));
        AddName(card, Spot.Across(Alignment.Upper, 218, 50, inset: 12), Alignment.Center);
        AddAmount(card, Spot.Across(Alignment.Upper, 270, 60), Alignment.Center, kit.Type.Button);

        var place = Spot.Across(Alignment.Lower, Padding, ButtonHeight, Padding);
        // The price and the in-app button lie in the same place, which works because the game
        // hides the one that the item has no row for.
        AddPrice(card, name, place);
        AddInapp(card.Node("Inapp", place), name, Spot.Whole);
        AddBadge(card);
        return card;
    }

    /// <summary>Adds a wide card. From the left: picture, texts, button. It also has room for a discount, which turns it to note paper.</summary>
    public ShopWidgetHierarchy AddWide(Component? parent, string name, Spot spot)
    {
        var card = AddCard(parent, name, spot);
        // Covers the whole card and is handed to the discount below as the object that belongs to
        // it, so the card's own background needs no second look.
        var note = card.Picture("Note", kit.Art.NoteCard.Sprite, Spot.Whole);
        card.image = card.Picture("Picture", null, Spot.At(Alignment.Left, Padding, 0, PictureSize, PictureSize));

        // The insets are 232 on the left and 296 on the right, which leaves 312 for the words on a
        // card 840 wide. The button reaches 292 in from the right, so a change to its width or
        // offset has to be matched here.
        var words = card.Node("Words", Spot.Inside(PictureSize + Padding + 16, 0, WideButtonWidth + Padding + 8, 0));
        words.Add<VerticalLayout>(column => column.Alignment = Alignment.Left);
        AddName(words, Spot.Line(0), Alignment.Left);
        AddAmount(words, Spot.Line(76), Alignment.Left, kit.Type.Number);
        var offer = words.Node("Offer", Spot.Line(46)).Row(14, Alignment.Left);
        var worth = kit.Heavy(offer, "Worth", Spot.Sized(0, 0), kit.Type.Smallest);
        worth.Color = Ember.Edge;
        var countdown = kit.Caption(offer, "Countdown", Spot.Sized(0, 0), kit.Type.Smallest);

        AddPrice(card, name, Spot.At(Alignment.Right, Padding + 4, 0, WideButtonWidth, ButtonHeight));
        // As high as the card, so that the layout centres the old price and the button as one
        // group beside the words.
        var column = card.Node("Inapp", Spot.At(Alignment.Right, Padding + 4, 0, WideButtonWidth, WideHeight));
        column.Add<VerticalLayout>(layout => (layout.Alignment, layout.Spacing) = (Alignment.Center, 4));
        // Made before the button, because the column lists its children in the order in which they
        // are added.
        var oldPrice = AddStruck(column, "OldPrice", kit.Type.Text);
        AddInapp(column, name, Spot.Sized(WideButtonWidth, ButtonHeight)).oldPriceLabel = oldPrice;

        // The discount gathers parts from all over the card. The old price goes both to it and to
        // the in-app button, so the two components share one label.
        offer.Add<OfferDiscountHierarchy>(discount =>
            (discount.DiscountLabel, discount.DisountObject, discount.OldPriceLabel, discount.TimerLabel) = (worth, note.SceneObject, oldPrice, countdown));
        AddBadge(card);
        return card;
    }

    private ShopWidgetHierarchy AddCard(Component? parent, string name, Spot spot)
    {
        // A sliced image keeps its corners unstretched, so one sprite serves the upright and the
        // wide card.
        var paper = parent.Node(name, spot).Add<Image>(image => (image.Sprite, image.Kind) = (kit.Art.Card.Sprite, ImageKind.Sliced));
        // The canvas group sits on the card's root, so it affects everything on the card.
        return paper.Add<ShopWidgetHierarchy>(card => card.canvasGroup = paper.Add<CanvasGroup>());
    }

    private void AddName(Component parent, Spot spot, Alignment alignment)
    {
        var label = kit.Text(parent, "Name", spot, kit.Type.Text, alignment);
        // The label gets no text here. The type marks it as the place for the item's title.
        label.Add<ShopConstructorLabel>(element => (element.type, element.label) = (ShopItemLabelTypesEnum.Title, label));
    }

    private void AddAmount(Component parent, Spot spot, Alignment alignment, float size)
    {
        var bonus = parent.Node("Bonus", spot);
        var slot = AddIconAndNumber(bonus, "Slot", alignment, size);
        // The slot is itself a row, so the struck label joins it as a third child, after the icon
        // and the amount.
        slot.SecondLabel = AddStruck(slot, "Before", kit.Type.Smallest);
        bonus.Add<ShopConstructorBonus>(element => element.items = [slot]);
    }

    private LabelIconHierarchy AddIconAndNumber(Component parent, string name, Alignment alignment, float size)
    {
        // The component goes on the row itself, so a caller can use the result as a parent and
        // append to the row, as AddAmount does.
        var row = parent.Node(name, Spot.Whole).Row(10, alignment);
        var icon = row.Picture("Icon", null, Spot.Sized(size + 4, size + 4));
        var number = kit.Heavy(row, "Amount", Spot.Sized(0, 0), size);
        return row.Add<LabelIconHierarchy>(made => (made.Icon, made.Label) = (icon, number));
    }

    /// <summary>A strikethrough label. It belongs in a row or column layout, which gives it the width of its text.</summary>
    private Label AddStruck(Component parent, string name, float size)
    {
        var label = kit.Caption(parent, name, Spot.Sized(0, 0), size);
        label.Picture("Line", null, Spot.Across(Alignment.Center, -1, 3, inset: -4), Ember.Edge);
        return label;
    }

    /// <summary>Adds the price buttons. They are white, because Enter triggers a yellow button, and Enter must never buy.</summary>
    private void AddPrice(Component card, string name, Spot spot)
    {
        var place = card.Node("Price", spot);
        // All the buttons hang under one node, so the timer below can swap them for the locked
        // plate by switching a single object.
        var buttons = place.Node("Buttons", Spot.Whole);
        place.Add<UniversalPurchaseButtonHierarchy>(element =>
        {
            element.purchaseButton = kit.Button(buttons, "Buy" + name, kit.Art.WindowButton, Spot.Whole, out var top);
            // Cost and free label are both children of the button's top and overlap there, so only
            // one of them is readable at a time.
            element.price = AddIconAndNumber(top, "Cost", Alignment.Center, kit.Type.Button);
            element.freeLabel = kit.Text(top, "Free", Spot.Inside(16, 0, 16, 0), kit.Type.Button);
            element.adsButton = HasAdButton ? AddAdButton(buttons, name) : null;
        });

        var timer = place.Node("Timer", Spot.Whole);
        // The picture includes the contour lines around the plate. Growing the spot by their reach
        // on every side makes the plate itself cover exactly the button's area.
        var plate = timer.Picture("Locked" + name, kit.Art.WindowButton.Disabled, Spot.Whole.Grown(kit.Art.WindowButton.Reach));
        // The bottom inset leaves out the plate's edge, which centres the text on the top face.
        var timeLeft = kit.Caption(plate, "TimeLeft", Spot.Inside(16, kit.Theme.Shapes.ButtonEdge, 16, 0), kit.Type.Button);
        timer.Add<ShopConstructorTimerHierarchy>(element =>
            (element.timer, element.activeObjects, element.inactiveObjects) = (timeLeft, [plate.SceneObject], [buttons.SceneObject]));
    }

    private TicketsRewardedButtonHierarchy AddAdButton(Component parent, string name)
    {
        var button = kit.Button(parent, "Watch" + name, kit.Art.WindowButton, Spot.Whole, out var top);
        // Ad and ticket icon share this spot. It ends at 14 + 40 = 54, where the label starts.
        var mark = Spot.At(Alignment.Left, 14, 0, 40, 40);
        return button.Add<TicketsRewardedButtonHierarchy>(element =>
        {
            (element.Button, element.Label) = (button, kit.Text(top, "Label", Spot.Inside(54, 0, 4, 0), kit.Type.Text));
            (element.adsIcon, element.ticketsIcon) = (top.Picture("Ad", kit.Art.Ad, mark).SceneObject, top.Picture("Ticket", null, mark));
            // Spans the whole button and starts inactive, so at first it does not cover the
            // button.
            element.BlockerButton = button.Node("Blocker", Spot.Whole).Add<Button>().Inactive();
        });
    }

    private InAppPurchaseButton AddInapp(Component place, string name, Spot body)
    {
        var button = kit.Button(place, "Pay" + name, kit.Art.WindowButton, body, out var top);
        var price = kit.Heavy(top, "Label", Spot.Inside(16, 0, 16, 0), kit.Type.Button);
        // The component goes on the place and not on the button, so in a wide card it sits on the
        // column that also holds the old price. It is returned so that AddWide can add that label.
        return place.Add<InAppPurchaseButton>(element => (element.button, element.priceLabel) = (button, price));
    }

    private void AddBadge(ShopWidgetHierarchy card)
    {
        const float height = 48;
        // The width starts at 0 and comes from the content. With the pivot on the right edge the
        // badge grows to the left and stays at the card's corner, where its top stands 10 above
        // the card.
        var plate = card.Picture("Badge", kit.Art.Badge.Sprite, Spot.At(Alignment.UpperRight, 0, -10, 0, height)).Pivoted(1, 0.5f).Inactive();
        var row = plate.Row(0, Alignment.Center);
        (row.FitsContent, row.Padding) = (true, new Vector4(16, 0, 16, 0));
        (card.notification, card.notificationLabel) = (plate.SceneObject, kit.Heavy(plate, "Label", Spot.Sized(0, 0), kit.Type.Smallest));
        card.notificationLabel.Color = Ember.Top;
    }
}
