using System.Diagnostics.CodeAnalysis;
using ConditionsSharedLogic;
using ObrelEngine.Infrastructure;
using SharedModel;
using Shop;

namespace ShopSharedLogic;

/// <summary>The steps that the commands of shop, offers and subscriptions share.</summary>
public static partial class ShopSharedHelper
{
    /// <summary>Returns the player's record of a shop item, creating it if it is missing. Inside a command only.</summary>
    /// <param name="purchace">Counts a purchase, too.</param>
    public static ShopItemSharedModel AddShopItem(ISharedModelManager manager, ITimeManager timeManager, int shopItemId, bool purchace)
    {
        var item = manager.GetNode<ShopItemSharedModel>(RecordKey.Of(shopItemId)) ?? RestartShopItem(manager, shopItemId);
        if (purchace)
        {
            item.PurchaseCount++;
            item.LastPurchaseTimestamp = timeManager.CurrentTimestamp;
        }

        return item;
    }

    /// <summary>Whether the player has this non-consumable item or subscription, and so cannot buy it again.</summary>
    public static bool IsOwned(ISharedModelManager manager, ShopItemsEntry item)
    {
        var key = RecordKey.Of(item.Id);
        return (!item.ConsumableBool && manager.GetNode<ShopItemSharedModel>(key) is { PurchaseCount: > 0 })
            || (item.SubscriptionBool && manager.GetNode<SubscriptionSharedModel>(key) is not null);
    }

    /// <summary>Whether a purchase with this <see cref="PurchaseShopItemCommand.DeliveryKey"/> has been credited.</summary>
    public static bool IsDelivered(ISharedModelManager manager, string deliveryKey) => manager.GetNode<DeliverySharedModel>(deliveryKey) is not null;

    /// <summary>
    /// Finds the item's last timed product whose conditions the player meets. The first such product starts the discount timer, if it was never
    /// started.
    /// </summary>
    public static bool TrySetOfferDiscount(
        ISharedModelManager manager, ITimeManager timeManager, ISharedCommandsManager commandsManager, ShopItemsEntry entry,
        [NotNullWhen(true)] out ShopItemInappsEntry? inappEntry)
    {
        inappEntry = null;
        foreach (var row in entry.Inapps)
        {
            if (row.Timer <= 0 || !ConditionsSharedLogicUtils.IsOpen(row.Condition, manager, timeManager))
                continue;
            if (inappEntry is null && manager.GetNode<ShopItemSharedModel>(RecordKey.Of(entry.Id)) is null or { DiscountEndTimestamp: 0 })
                commandsManager.Add(new SetShopItemDicountTimerCommand(entry.Id, timeManager.CurrentTimestamp + row.Timer));
            inappEntry = row;
        }

        return inappEntry is not null;
    }

    /// <summary>Replaces the player's record of the shop item with a fresh one: never bought, and no discount.</summary>
    internal static ShopItemSharedModel RestartShopItem(ISharedModelManager manager, int shopItemId)
    {
        var item = new ShopItemSharedModel(RecordKey.Of(shopItemId)) { ItemId = shopItemId };
        manager.GetNodes<ShopItemSharedModel>()[item.Id] = item;
        return item;
    }

    internal static bool TryGetShopItem(
        ISharedCommandController controller, int shopItemId, [NotNullWhen(true)] out ShopItemsEntry? item, out ExceptionArgs refusal)
    {
        item = controller.SharedHolder.context.content?.Get<ShopItemsEntry>(shopItemId);
        refusal = item is null ? new ExceptionArgs(ExcMap.CONTENT_MISSING_DATA, $"No shop item found with id {shopItemId}", controller) : default;
        return item is not null;
    }

    internal static bool TryGetOffer(
        ISharedCommandController controller, int offerId, [NotNullWhen(true)] out OfferSharedModel? offer, out ExceptionArgs refusal)
    {
        offer = controller.SharedHolder.modelManager.GetNode<OfferSharedModel>(RecordKey.Of(offerId));
        refusal = offer is null ? new ExceptionArgs(ExcMap.RUNTIME_ERROR, $"Offer model {offerId} not found", controller) : default;
        return offer is not null;
    }
}
