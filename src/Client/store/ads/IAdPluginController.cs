namespace Ads;

public enum AdUnit
{
    Rewarded = 0,
    Interstitial = 1,
    Offerwall = 2,
}

/// <summary>One paid impression, as the ad network reports it.</summary>
public sealed class AdImpressionData
{
    public string? adPlatform;
    public double revenue;
    public string? adFormat;
    public string? adSource;
    public string? adUnitName;
}

public readonly struct AdInfoArgs;

/// <summary>An ad network. To be used it has to be registered under this interface before the first ad button is made.</summary>
public interface IAdPluginController : IContextInstance
{
    event Action<bool>? RewardedAdLoadedChanged;

    event Action<bool>? InterstitialAdLoadedChanged;

    event Action<bool>? OfferwallAdLoadedChanged;

    event Action? RewardedAdRewarded;

    event Action? OfferwallAdRewarded;

    event Action? RewardedAdClosed;

    event Action? OfferwallAdClosed;

    event Action? InterstitialAdClosed;

    event Action? RewardedAdOpen;

    event Action? OfferwallAdOpen;

    event Action? InterstitialAdOpen;

    event Action<AdImpressionData>? ImpressionEvent;

    bool IsInitialized { get; set; }

    void InitPlugin();

    void ShowAd(AdUnit unit);

    bool AdIsLoaded(AdUnit unit);

    /// <summary>The subscribers of the unit's loaded-changed event.</summary>
    Action<bool>? GetLoadedAction(AdUnit adUnit);

    void LoadInterstitial();

    /// <summary>Raises the unit's rewarded event.</summary>
    void OnRewarded(AdUnit unit);
}
