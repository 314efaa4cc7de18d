/*
 * Looks up the shop item in the content and passes it to PurchaseSubscription, which stores a new
 * record and notes reward 0.
 */
using SharedModel;
using Shop;

namespace ShopSharedLogic;

/// <summary>Begins a subscription without taking a price.</summary>
public sealed class InitSubscriptionCommand(int shopItemId) : SharedCommand<InitSubscriptionCommandController>
{
    public int shopItemId = shopItemId;
}

public sealed class InitSubscriptionCommandController : SharedCommandController<InitSubscriptionCommand>
{
    public override void Execute()
    {
        // Without content or a matching entry, nothing happens and no error is raised.
        if (Context.content?.Get<ShopItemsEntry>(command.shopItemId) is { } subscription)
            ShopSharedHelper.PurchaseSubscription(this, subscription);
    }
}
