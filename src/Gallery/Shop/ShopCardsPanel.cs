/*
 * Rewrites a few shop rows in memory and then builds a card for each kind of offer, so the changes
 * must come before the first card. Cards are made by the game's ShopWidgetConstructor, and a
 * purchase on one sends its flying icons. The restore button and the price updates both go through
 * the store mediator, which may be absent; the cards are still built then.
 */
using System.Numerics;
using InappsContent;
using ObrelEngine.Infrastructure;
using Purchasing;
using Quarn.ContentBuilder.Templates;
using SharedModel;
using Shop;
using ShopSharedLogic;
using SystemUI;
using UIActionsBusModule;

namespace Quarn.Gallery;

/// <summary>Cards from the "Shop/" templates, with the kinds of offers that the shipped shop does not make, and a restore button.</summary>
internal sealed class ShopCardsPanel : DisposableList
{
    /// <summary>
    /// Ids of the shop item rows.
    /// </summary>
    private const int Handful = 1, Purse = 2, Chest = 3, Tickets = 4, NoAds = 5, Starter = 6;
    /// <summary>
    /// The id of an added in-app row, kept apart from the shop item ids.
    /// </summary>
    private const int UnknownProduct = 9000;
    private const int DiscountSeconds = 3600;

    private readonly Context context;

    public ShopCardsPanel(InterfacePage page, RectTransform area, Context context)
    {
        this.context = context;
        // Each card takes its row when it is constructed, and the rows get their templates and
        // offers here.
        ChangeRows();

        int[] upright = [Handful, Tickets, NoAds, Starter];
        string[] names = ["Handful", "Tickets", "NoAds", "Unknown"];
        for (int i = 0; i < upright.Length; i++)
            AddCard(area, upright[i], names[i], new Vector2((i - 1.5f) * 290, 250));
        AddCard(area, Purse, "Discount", new Vector2(-150, -128));

        // May be null, hence the conditional calls below: without a store a click on Restore does
        // nothing and no price event is subscribed.
        var store = context.GetSharedObject<IStoreMediator>(allowLazy: false);
        var restore = page.Button("Restore", area, new Vector2(435, -128), new Vector2(300, 150));
        AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(restore, () =>
            store?.RestorePurchases(() => Tell("Quarn_RestorePurchaseSuccess"), () => Tell("Quarn_RestorePurchaseFailure"))));

        // The cards may be older than the store's prices.
        Subscribe(() => store?.ProductsBatchLoaded += ShowPrices, () => store?.ProductsBatchLoaded -= ShowPrices);
    }

    private static void Tell(string key) => MessageBroadcaster.ReportInfo(Localisation.Get(key));

    private ShopItemsEntry Item(int id) => context.content!.Get<ShopItemsEntry>(id)!;

    /// <summary>
    /// Tells the cards through the global event, so this class keeps no list of them.
    /// </summary>
    private void ShowPrices() => context.events.Invoke<UpdateShopItemGlobalEvent>();

    /// <summary>In memory only: the purse becomes a doubled offer that is compared with the chest, and the starter a product that no store knows.</summary>
    private void ChangeRows()
    {
        var purse = Item(Purse);
        purse.TemplateName = ShopCards.WideItem;
        purse.Bonuses.Item(0).BonusMultiplier = 2;
        // Only the first in-app offer of the row is changed, so the purse, the chest and the
        // starter must each have at least one.
        var offer = purse.Inapps.Item(0);
        (offer.Timer, offer.OldPrice, offer.InappToCompare) = (DiscountSeconds, 3, Item(Chest).Inapps.Item(0));
        int now = context.GetSharedObject<ITimeManager>().CurrentTimestamp;
        // The row holds the length of the discount, while the player's model gets the moment it
        // ends: at timestamp 1000 that is 4600.
        context.GetSharedObject<ISharedCommandsManager>().Add(new SetShopItemDicountTimerCommand(Purse, now + DiscountSeconds));

        // Added before the starter's offer is pointed at this id, so that the reference has a row
        // to lead to.
        context.content!.GetMap<InappsEntry>().Add(UnknownProduct, new InappsEntry { Id = UnknownProduct, AppstoreId = "unknown", GoogleplayId = "unknown" });
        var starter = Item(Starter);
        starter.TemplateName = ShopCards.Item;
        var sale = starter.Inapps.Item(0);
        (sale.Inapp, sale.Timer, sale.Condition) = (UnknownProduct, 0, default);
    }

    private void AddCard(RectTransform area, int item, string name, Vector2 position)
    {
        var widget = AddDisposable(new ShopWidgetConstructor(Item(item), context, InterfacePage.Area(name, area, position)));
        // The item's template must include this component. The handler below uses it only at a
        // purchase, so a template without it would fail there and not while the card is built.
        var icons = widget.GetComponent<ShopConstructorFlyingIconsComponent>()!;
        widget.ForEachComponents<IShopConstructorPurchaseComponent>(component => component.OnPurchase += (_, index) => icons.SendFlyingIcons(index, null));
    }
}
