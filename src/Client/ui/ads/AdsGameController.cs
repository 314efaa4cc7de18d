using Ads;
using ObrelEngine;

namespace AdsGameLogic;

/// <summary>
/// The game's access to ads. When it is registered it chooses, once, between the context's ad plug-in and
/// <see cref="EditorAdsStub"/>.
/// </summary>
public sealed class AdsGameController : ContextInstance
{
    private IAdPluginController ads_ = null!;
    private Action? rewardRequest_;

    public event Action<bool>? RewardedAdLoadedChanged
    {
        add => ads_.RewardedAdLoadedChanged += value;
        remove => ads_.RewardedAdLoadedChanged -= value;
    }

    public event Action<bool>? InterstitialAdLoadedChanged
    {
        add => ads_.InterstitialAdLoadedChanged += value;
        remove => ads_.InterstitialAdLoadedChanged -= value;
    }

    public event Action<bool>? OfferwallAdLoadedChanged
    {
        add => ads_.OfferwallAdLoadedChanged += value;
        remove => ads_.OfferwallAdLoadedChanged -= value;
    }

    public event Action? RewardedAdRewarded
    {
        add => ads_.RewardedAdRewarded += value;
        remove => ads_.RewardedAdRewarded -= value;
    }

    public event Action? RewardedAdClosed
    {
        add => ads_.RewardedAdClosed += value;
        remove => ads_.RewardedAdClosed -= value;
    }

    public event Action? OfferwallAdClosed
    {
        add => ads_.OfferwallAdClosed += value;
        remove => ads_.OfferwallAdClosed -= value;
    }

    public event Action? InterstitialAdClosed
    {
        add => ads_.InterstitialAdClosed += value;
        remove => ads_.InterstitialAdClosed -= value;
    }

    public void SubscribeToAdLoad(AdUnit unit, Action<bool> handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdLoadedChanged += handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdLoadedChanged += handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdLoadedChanged += handler;
    }

    public void UnsubscribeFromAdLoad(AdUnit unit, Action<bool> handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdLoadedChanged -= handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdLoadedChanged -= handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdLoadedChanged -= handler;
    }

    public void SubscribeToAdClose(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdClosed += handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdClosed += handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdClosed += handler;
    }

    public void UnsubscribeFromAdClose(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdClosed -= handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdClosed -= handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdClosed -= handler;
    }

    public void SubscribeToAdOpen(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdOpen += handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdOpen += handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdOpen += handler;
    }

    public void UnsubscribeFromAdOpen(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdOpen -= handler;
        else if (unit == AdUnit.Interstitial)
            ads_.InterstitialAdOpen -= handler;
        else if (unit == AdUnit.Offerwall)
            ads_.OfferwallAdOpen -= handler;
    }

    /// <summary>Subscribes to the reward of rewarded ads. Other ad units are ignored.</summary>
    public void SubscribeToAdRewarded(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdRewarded += handler;
    }

    public void UnsubscribeFromAdRewarded(AdUnit unit, Action handler)
    {
        if (unit == AdUnit.Rewarded)
            ads_.RewardedAdRewarded -= handler;
    }

    public bool IsAdLoaded(AdUnit unit) => ads_.AdIsLoaded(unit);

    public void LoadInterstitial() => ads_.LoadInterstitial();

    /// <summary>Shows an ad. Its outcome arrives through the events.</summary>
    /// <param name="onSuccess">Called only while the developer switch turns all ads off.</param>
    /// <param name="onFail">Never called: plug-ins report no failure.</param>
    public void ShowAd(AdUnit unit, Action? onSuccess, Action? onFail)
    {
        if (!DeveloperSettings.disableAllAds)
        {
            ads_.ShowAd(unit);
            context.events.Invoke<ShowAdsGlobalEvent>();
            return;
        }

        onSuccess.SafeInvoke();
        context.events.Invoke<ShowAdsGlobalEvent>();
        if (unit == AdUnit.Rewarded)
            ads_.OnRewarded(unit);
    }

    /// <summary>
    /// Makes this handler the only request that receives the next reward. The plug-in does not say which ad a reward is for, so the request of
    /// an ad that was closed early has to be cancelled here.
    /// </summary>
    internal void BeginRewardRequest(Action handler)
    {
        ads_.RewardedAdRewarded -= rewardRequest_;
        rewardRequest_ = handler;
        ads_.RewardedAdRewarded += handler;
    }

    /// <summary>Cancels the reward request, unless another one has replaced it.</summary>
    internal void EndRewardRequest(Action handler)
    {
        if (rewardRequest_ != handler)
            return;
        ads_.RewardedAdRewarded -= handler;
        rewardRequest_ = null;
    }

    protected override void OnInit() => ads_ = GetSharedObject<IAdPluginController>(allowLazy: false) ?? new EditorAdsStub();
}
