/*
 * Marks an offer's record active as of now and swaps its shop item's record for a fresh one, with
 * purchase count and discount back at zero.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Starts an offer now. Its shop item counts as never bought again.</summary>
public sealed class ActivateOfferCommand(int id, int shopItemId) : SharedCommand<ActivateOfferCommandController>
{
    public int id = id;
    public int shopItemId = shopItemId;
}

public sealed class ActivateOfferCommandController : SharedCommandController<ActivateOfferCommand>
{
    public override void Execute()
    {
        var key = RecordKey.Of(command.id);
        // A first activation finds no record and creates one; an existing record keeps its other
        // fields, such as Bought.
        var offer = Manager.GetNode<OfferSharedModel>(key) ?? new OfferSharedModel(key) { OfferId = command.id };
        offer.Status = OfferStatus.Active;
        offer.ActivationTimestamp = TimeManager.CurrentTimestamp;
        Manager.GetNodes<OfferSharedModel>()[key] = offer;
        ShopSharedHelper.RestartShopItem(Manager, command.shopItemId);
    }
}
