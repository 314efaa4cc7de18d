using Bonuses;
using SharedModel;
using Shop;
using TarkelOffers;

namespace ShopSharedLogic;

public static partial class ShopSharedHelper
{
    /// <summary>Starts or restarts a subscription, and gives the rewards of its first day.</summary>
    public static void PurchaseSubscription(ISharedCommandController controller, ShopItemsEntry subscription) =>
        StartSubscription(controller, subscription, RollSubscription(controller, subscription, daily: false));

    /// <summary>Gives the rewards of one further day.</summary>
    public static void ClaimSubscriptionReward(ISharedCommandController controller, SubscriptionSharedModel subscription) =>
        RollSubscription(controller, subscription.ShopItemsEntry!, daily: true).Write();

    /// <summary>
    /// Returns whether a reward can be claimed: once per UTC day, and during a trial one time fewer than the trial has days. It does not check
    /// that the subscription is still active: only the store knows.
    /// </summary>
    /// <param name="rewards">The rewards claimed so far.</param>
    public static bool CanClaimSubscriptionReward(
        ISharedModelManager manager, int subscriptionId, int currentTimestamp, DateTime purchaseDate, DateTime expireDate,
        bool isFreeTrial, int trialDays, out Dictionary<string, SubscriptionRewardSharedModel> rewards)
    {
        var subscription = manager.GetNode<SubscriptionSharedModel>(RecordKey.Of(subscriptionId));
        rewards = subscription is null ? [] : manager.GetChildren<SubscriptionRewardSharedModel>(subscription.Id);
        if (subscription is null || TarkelSubscriptionDeveloperSettings.infiniteSubscriptionReward)
            return true;
        if (isFreeTrial && subscription.TrialRewardsClaimed >= trialDays - 1)
            return false;
        return !rewards.Values.Any(reward => TimeUtils.IsCurrentDay(currentTimestamp, reward.ClaimTimestamp));
    }

    public static bool CanClaimSubscriptionReward(
        ISharedModelManager manager, int subscriptionId, int currentTimestamp, int purchaseTimestamp, int expireTimestamp,
        bool isFreeTrial, int trialDays, out Dictionary<string, SubscriptionRewardSharedModel> rewards) =>
        CanClaimSubscriptionReward(
            manager, subscriptionId, currentTimestamp, TimeUtils.UnixTimeStampToDateTime(purchaseTimestamp),
            TimeUtils.UnixTimeStampToDateTime(expireTimestamp), isFreeTrial, trialDays, out rewards);

    /// <param name="daily">The bonuses of each further day, not those of the purchase.</param>
    internal static BonusCredits RollSubscription(ISharedCommandController controller, ShopItemsEntry subscription, bool daily)
    {
        var rewards = new BonusCredits();
        var roll = controller.SharedHolder.context.GetSharedObject<BonusRoll>();
        foreach (var row in subscription.Bonuses)
            if (row.BySubscriptionBool == daily)
                roll.RollItems(BonusSharedHelper.ArgsToGive(controller, row.Bonus), rewards);
        return rewards;
    }

    internal static void StartSubscription(ISharedCommandController controller, ShopItemsEntry item, BonusCredits firstRewards)
    {
        var subscription = NewSubscription(item.Id);
        controller.SharedHolder.modelManager.GetNodes<SubscriptionSharedModel>()[subscription.Id] = subscription;
        firstRewards.Write();
        Log.Info("[SUBSCRIPTION] Purchased: {0}", subscription);
        NoteReward(controller, subscription, 0);
    }

    internal static SubscriptionSharedModel NewSubscription(int shopItemId) => new(RecordKey.Of(shopItemId)) { SubscriptionId = shopItemId };

    internal static void NoteReward(ISharedCommandController controller, SubscriptionSharedModel subscription, int number)
    {
        var reward = new SubscriptionRewardSharedModel($"{subscription.Id}_{RecordKey.Of(number)}")
        {
            SubscriptionId = subscription.Id,
            ClaimTimestamp = controller.TimeManager.CurrentTimestamp,
        };
        controller.SharedHolder.modelManager.GetNodes<SubscriptionRewardSharedModel>()[reward.Id] = reward;
    }
}
