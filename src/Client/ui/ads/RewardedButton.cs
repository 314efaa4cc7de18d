/*
 * Adds the reward to the ad button's click path. A click sets up the analytics, then the base
 * class shows the ad at once or after the wheel's delay, and ShowAd registers OnReward as the
 * controller's single reward request. The reward runs the callback given to the constructor;
 * disposing the button cancels a request that is still pending.
 */
using Ads;
using ObrelEngine;
using UIModule;
using UniversalGameStatistics;

namespace AdsGameLogic;

/// <summary>Shows a rewarded ad, and calls back when the player has earned the reward.</summary>
public class RewardedButton<T> : AdBaseButton<T> where T : AdButtonBaseHierarchy
{
    public Action? preClickCallback;
    public Action? buttonClickCallback;

    protected readonly Action? rewardedCallback_;

    private string? rewardType_;
    private string? rewardName_;

    /// <param name="rewardType">What the analytics call the reason for this ad.</param>
    public RewardedButton(T hierarchy, Context context, Action? rewardedCallback, string? rewardType, string elementId = UiUiElement.CommonButton)
        : base(hierarchy, context, elementId)
    {
        rewardedCallback_ = rewardedCallback;
        rewardType_ = rewardType;
        // Runs an override before the derived constructor's body, so overrides must cope with
        // fields that are not yet set.
        UpdateState();
    }

    public override AdUnit Unit => AdUnit.Rewarded;

    public void SetActive(bool value) => hierarchy.SetActive(value);

    public void SetRewardTriggerAndName(string? trigger, string? name) => (rewardType_, rewardName_) = (trigger, name);

    public void SetRewardName(string? name) => rewardName_ = name;

    protected override void OnDispose()
    {
        base.OnDispose();
        ads_.EndRewardRequest(OnReward);
    }

    protected override void HandleShowAddCLicked()
    {
        BeginClick();
        base.HandleShowAddCLicked();
        buttonClickCallback.SafeInvoke();
    }

    protected override void ShowAd()
    {
        // Registered first because the plug-in may reward inside ShowAd, as EditorAdsStub does.
        ads_.BeginRewardRequest(OnReward);
        base.ShowAd();
    }

    protected virtual void UpdateState()
    {
    }

    /// <summary>Runs the pre-click callback, and tells analytics which reward the ad is for.</summary>
    protected AdsStatisticsSender BeginClick()
    {
        preClickCallback.SafeInvoke();
        var statistics = context_.GetSharedObject<AdsStatisticsSender>();
        statistics.rewardType = rewardType_;
        statistics.rewardName = rewardName_;
        return statistics;
    }

    private void OnReward()
    {
        Log.Info("[ADS] Rewarded by ads!");
        // Ended before the callback, so that a new request made by the callback is not cancelled.
        ads_.EndRewardRequest(OnReward);
        rewardedCallback_.SafeInvoke();
    }
}
