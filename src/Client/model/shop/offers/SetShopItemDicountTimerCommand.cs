/*
 * Overwrites the discount end of one shop item: validation fails for an id that TryGetShopItem
 * rejects, and execution sets the timestamp on the item that AddShopItem returns.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Sets the moment at which the discount of a shop item ends.</summary>
public sealed class SetShopItemDicountTimerCommand(int shopItemId, int timestamp) : SharedCommand<SetShopItemDicountTimerCommandController>
{
    public int shopItemId = shopItemId;
    public int timestamp = timestamp;
}

public sealed class SetShopItemDicountTimerCommandController : SharedCommandController<SetShopItemDicountTimerCommand>
{
    public override bool Validate(out ExceptionArgs exception) => ShopSharedHelper.TryGetShopItem(this, command.shopItemId, out _, out exception);

    /// <summary>
    /// The timestamp is stored as given, without a comparison with the current time.
    /// </summary>
    public override void Execute() =>
        ShopSharedHelper.AddShopItem(Manager, TimeManager, command.shopItemId, purchace: false).DiscountEndTimestamp = command.timestamp;
}
