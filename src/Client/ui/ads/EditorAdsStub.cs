/*
 * Serves as the ad plug-in when AdsGameController finds none in its context. ShowAd goes straight
 * to OnRewarded, so the reward handlers run before ShowAd returns. The other events have empty
 * accessors that drop the handler, so buttons depend on AdIsLoaded, which answers true for every
 * unit.
 */
using Ads;
using ObrelEngine;

namespace AdsGameLogic;

/// <summary>A stub for a missing ad network: every ad counts as loaded, and rewards at once. No other event is ever raised.</summary>
public sealed class EditorAdsStub : IAdPluginController
{
    public event Action<bool>? RewardedAdLoadedChanged { add { } remove { } }

    public event Action<bool>? InterstitialAdLoadedChanged { add { } remove { } }

    public event Action<bool>? OfferwallAdLoadedChanged { add { } remove { } }

    public event Action? RewardedAdRewarded;

    public event Action? OfferwallAdRewarded { add { } remove { } }

    public event Action? RewardedAdClosed { add { } remove { } }

    public event Action? OfferwallAdClosed { add { } remove { } }

    public event Action? InterstitialAdClosed { add { } remove { } }

    public event Action? RewardedAdOpen { add { } remove { } }

    public event Action? OfferwallAdOpen { add { } remove { } }

    public event Action? InterstitialAdOpen { add { } remove { } }

    public event Action<AdImpressionData>? ImpressionEvent { add { } remove { } }

    public bool IsInitialized { get; set; }

    public void Init(Context context)
    {
    }

    public void InitPlugin()
    {
    }

    public void ShowAd(AdUnit unit) => OnRewarded(unit);

    public bool AdIsLoaded(AdUnit unit) => true;

    public Action<bool> GetLoadedAction(AdUnit adUnit) => static _ => { };

    public void LoadInterstitial()
    {
    }

    /// <summary>
    /// AdsGameController also calls this directly for rewarded units while ads are switched off, so
    /// it must not depend on ShowAd having run.
    /// </summary>
    public void OnRewarded(AdUnit unit) => RewardedAdRewarded.SafeInvoke();
}
