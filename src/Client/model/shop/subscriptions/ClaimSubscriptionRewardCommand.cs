/*
 * Grants one daily subscription reward in two steps that share state. Validate looks up the
 * subscription and its earlier rewards and keeps both in fields; Execute relies on them, so it
 * must run after Validate on the same controller.
 */
using SharedModel;

namespace ShopSharedLogic;

/// <summary>Gives today's rewards of a subscription. Also succeeds without a subscription record, so the caller must check with the store.</summary>
public sealed class ClaimSubscriptionRewardCommand(int subscriptionId, int purchaseTimestamp, int expireTimestamp, bool isFreeTrial, int trialDays)
    : SharedCommand<ClaimSubscriptionRewardCommandController>
{
    public int subscriptionId = subscriptionId;
    public int purchaseTimestamp = purchaseTimestamp;
    public int expireTimestamp = expireTimestamp;
    public bool isFreeTrial = isFreeTrial;
    public int trialDays = trialDays;
}

public sealed class ClaimSubscriptionRewardCommandController : SharedCommandController<ClaimSubscriptionRewardCommand>
{
    private SubscriptionSharedModel? subscription_;
    private Dictionary<string, SubscriptionRewardSharedModel> rewards_ = [];

    public override bool Validate(out ExceptionArgs exception)
    {
        if (!ShopSharedHelper.TryGetShopItem(this, command.subscriptionId, out _, out exception))
            return false;
        subscription_ = Manager.GetNode<SubscriptionSharedModel>(RecordKey.Of(command.subscriptionId));
        if (ShopSharedHelper.CanClaimSubscriptionReward(
                Manager, command.subscriptionId, TimeManager.CurrentTimestamp, command.purchaseTimestamp, command.expireTimestamp,
                command.isFreeTrial, command.trialDays, out rewards_))
            return true;
        // Also reached when the trial limit is used up: with trialDays 3, two claims raise
        // TrialRewardsClaimed to 2, and the third is refused.
        exception = new ExceptionArgs(ExcMap.RUNTIME_ERROR, "Subscription reward already claimed today", this);
        return false;
    }

    public override void Execute()
    {
        var subscription = subscription_ ?? ShopSharedHelper.NewSubscription(command.subscriptionId);
        ShopSharedHelper.ClaimSubscriptionReward(this, subscription);
        if (command.isFreeTrial)
            subscription.TrialRewardsClaimed++;
        // Needed for a subscription created above, which is not among the nodes yet.
        Manager.GetNodes<SubscriptionSharedModel>()[subscription.Id] = subscription;
        // The count from Validate excludes this claim, so it is the next free number: after
        // rewards 0 and 1 it is 2. The noted time blocks another claim on the same UTC day.
        ShopSharedHelper.NoteReward(this, subscription, rewards_.Count);
        Log.Info("[SUBSCRIPTION] Reward claimed: {0}", subscription);
    }
}
