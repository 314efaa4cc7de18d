/*
 * Sets Bought on the offer's record, then counts the purchase on the shop item's record if there
 * is one. Validate must run first, as it fills offer_.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Marks an offer as bought and counts a purchase of its shop item. Gives no goods.</summary>
public sealed class SetOfferBoughtCommand(int offerId) : SharedCommand<SetOfferBoughtCommandController>
{
    public int offerId = offerId;
}

public sealed class SetOfferBoughtCommandController : SharedCommandController<SetOfferBoughtCommand>
{
    private OfferSharedModel? offer_;

    public override bool Validate(out ExceptionArgs exception)
    {
        if (!ShopSharedHelper.TryGetOffer(this, command.offerId, out offer_, out exception))
            return false;
        // Execute reads the shop item's id from this content entry, so a record without one is
        // refused before anything is written.
        if (offer_.OffersEntry is not null)
            return true;
        exception = new ExceptionArgs(ExcMap.CONTENT_MISSING_DATA, $"No offer found with id {command.offerId}", this);
        return false;
    }

    public override void Execute()
    {
        offer_!.Bought = true;
        var shopItemId = offer_.OffersEntry!.ShopItem.Id;
        // AddShopItem would create a missing record; this check prevents that. A count of 2
        // becomes 3, while an item without a record stays without.
        if (Manager.GetNode<ShopItemSharedModel>(RecordKey.Of(shopItemId)) is not null)
            ShopSharedHelper.AddShopItem(Manager, TimeManager, shopItemId, purchace: true);
    }
}
