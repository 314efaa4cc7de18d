/*
 * Turns ad callbacks and ticket spending into statistics events. Initialize attaches three
 * handlers to the ads controller; each builds arguments with a format and a completion flag and
 * hands them to Send, which updates the ad count if needed and forwards the event. The two reward
 * fields are shared state: they are set from outside and read only when a handler or SendTickets
 * runs. SendTickets leaves the ad count alone.
 */
using Ads;
using AdsContent;
using AdsGameLogic;
using MoneySharedLogic;
using SharedModel;
using Statistics;
using UniversalStatistics;
using Facade = UniversalStatistics.UniversalStatistics;

namespace UniversalGameStatistics;

/// <summary>Sends the events of ads and tickets. It subscribes only to an <see cref="AdsGameController"/> that existed before it.</summary>
public sealed class AdsStatisticsSender : SharedObjectWithDisposeFlagCheck
{
    private const int Opened = 0;
    private const int Completed = 1;
    private const int SecondsOfFirstDay = 24 * 60 * 60;

    /// <summary>The reward that the last rewarded button offered. The button sets type and name just before its ad is shown.</summary>
    public string? rewardType;

    /// <inheritdoc cref="rewardType"/>
    public string? rewardName;

    private UserSharedModel User => GetSharedObject<ISharedModelManager>().GetNode<UserSharedModel>();

    /// <summary>Counts a completed ad, and fills in the count and the type of the reward.</summary>
    public void Send(AdmonStatisticsArgs args)
    {
        if (args.completionFlag == Completed)
        {
            // Must come before the milestone check and the quantity below: both read AdsIndex, and
            // would otherwise report the count without this ad.
            GetSharedObject<ISharedCommandsManager>().Add(new IncrementAdsIndexCommand());
            SendFirstDayMilestone();
        }

        // An opened ad is not counted, so its event carries the number of ads completed before it.
        args.quantity = User.AdsIndex;
        args.rewardType = rewardType;
        GetSharedObject<Facade>().SendAdmon(args);
        Log.Info("Ad sent!");
    }

    /// <summary>Call it after a ticket was spent in place of an ad.</summary>
    public void SendTickets()
    {
        // Without this row the ticket currency is unknown, so the problem is reported and no event
        // is sent.
        if (!context.content!.GetSettings(out CommonAdsSettingsEntry? settings))
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "The table common_ads_settings has no row 1, which names the tickets", this);
            return;
        }

        var balance = MoneyUtils.GetValue(GetSharedObject<ISharedModelManager>(), settings.AdsTickets.Id);
        GetSharedObject<Facade>().SendTicket(balance, rewardType, rewardName);
    }

    protected override void Initialize()
    {
        Log.Info("AdsStatisticsSender is trying to initialize!");
        // Without a controller no ad events are raised from here, but Send and SendTickets can
        // still be called directly.
        if (!TryGetSharedObject(out AdsGameController? ads))
            return;
        Log.Info("AdsStatisticsSender is initialized! in {0}", context);
        ads.SubscribeToAdClose(AdUnit.Interstitial, HandleInterstitialClosed);
        ads.SubscribeToAdOpen(AdUnit.Rewarded, HandleRewardedOpened);
        ads.SubscribeToAdRewarded(AdUnit.Rewarded, HandleRewarded);
        AddDisposable(() =>
        {
            ads.UnsubscribeFromAdClose(AdUnit.Interstitial, HandleInterstitialClosed);
            ads.UnsubscribeFromAdOpen(AdUnit.Rewarded, HandleRewardedOpened);
            ads.UnsubscribeFromAdRewarded(AdUnit.Rewarded, HandleRewarded);
        });
    }

    /// <summary>
    /// An interstitial yields one event, on closing, which counts as completed. A rewarded ad
    /// yields one on opening and one when the reward is granted, and only the latter is counted.
    /// </summary>
    private void HandleInterstitialClosed()
    {
        Log.Info("InterstitialOpenedHandler!");
        Send(new AdmonStatisticsArgs { format = nameof(AdUnit.Interstitial), completionFlag = Completed });
    }

    private void HandleRewardedOpened()
    {
        Log.Info("RewardedOpenedHandler!");
        Send(new AdmonStatisticsArgs { format = nameof(AdUnit.Rewarded), completionFlag = Opened, rewardName = rewardName });
    }

    private void HandleRewarded()
    {
        Log.Info("AdRewardedHandler!");
        // Only reports the missing name; the event is still sent and the ad still counted.
        if (rewardType == "level_reward_multiply" && string.IsNullOrEmpty(rewardName))
            Exc.Report(ExcMap.RUNTIME_ERROR, "WRONG ads reward name. Check logs!");
        Send(new AdmonStatisticsArgs { format = nameof(AdUnit.Rewarded), completionFlag = Completed, rewardName = rewardName });
    }

    private void SendFirstDayMilestone()
    {
        var user = User;
        // Exactly 86400 seconds after registration still belongs to the first day; 86401 does not.
        if (TimeUtils.GetCurrentTime() - user.RegistrationTimestamp > SecondsOfFirstDay)
            return;
        var statistics = GetSharedObject<Facade>();
        // Matches the exact count, so the third completed ad sends a milestone and the fourth
        // sends none. A count first reached after the first day sends nothing.
        Action? send = user.AdsIndex switch
        {
            1 => statistics.SendFirstDayAdmons1,
            2 => statistics.SendFirstDayAdmons2,
            3 => statistics.SendFirstDayAdmons3,
            5 => statistics.SendFirstDayAdmons5,
            7 => statistics.SendFirstDayAdmons7,
            10 => statistics.SendFirstDayAdmons10,
            15 => statistics.SendFirstDayAdmons15,
            _ => null,
        };
        send?.Invoke();
    }
}
