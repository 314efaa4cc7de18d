/*
 * Undoes a subscription by removing its record, then the claimed rewards, then the bought mark of
 * each offer that sells it.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Ends a subscription and opens its offers again. Clears the claimed rewards of all subscriptions.</summary>
public sealed class ResetSubscriptionStatusCommand(int subscriptionId) : SharedCommand<ResetSubscriptionStatusCommandController>
{
    public int subscriptionId = subscriptionId;
}

public sealed class ResetSubscriptionStatusCommandController : SharedCommandController<ResetSubscriptionStatusCommand>
{
    public override void Execute()
    {
        Manager.GetMap<SubscriptionSharedModel>().Remove(RecordKey.Of(command.subscriptionId));
        // The daily check then finds no claims for other subscriptions either, and their next
        // reward is numbered 0 again.
        Manager.GetMap<SubscriptionRewardSharedModel>().Clear();
        foreach (var offer in Manager.GetMap<OfferSharedModel>().Values)
            if (offer.OffersEntry?.ShopItem.Id == command.subscriptionId)
                offer.Bought = false;
    }
}
