/*
 * Sets a known offer's activation time to now and gives its shop item a fresh record. Validate
 * refuses an offer without a record and fills offer_, which Execute relies on.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Restarts the timer and resets the shop item of a known offer. Its status stays unchanged.</summary>
public sealed class SetOfferActivasionTimestampAndCreateShopItemCommand(int id, int shopItemId)
    : SharedCommand<SetOfferActivasionTimestampAndCreateShopItemCommandController>
{
    public int id = id;
    public int shopItemId = shopItemId;
}

public sealed class SetOfferActivasionTimestampAndCreateShopItemCommandController
    : SharedCommandController<SetOfferActivasionTimestampAndCreateShopItemCommand>
{
    private OfferSharedModel? offer_;

    public override bool Validate(out ExceptionArgs exception) => ShopSharedHelper.TryGetOffer(this, command.id, out offer_, out exception);

    public override void Execute()
    {
        offer_!.ActivationTimestamp = TimeManager.CurrentTimestamp;
        // The old purchase count goes with the old record, so IsOwned no longer sees an earlier
        // purchase of a non-consumable item.
        ShopSharedHelper.RestartShopItem(Manager, command.shopItemId);
    }
}
