namespace Ads;

/// <summary>
/// Base of an ad network's plug-in. A derived class starts its network in <see cref="OnInitPlugin"/>, sets
/// <see cref="IsInitialized"/> when that is ready, and passes the network's callbacks on to the protected <c>On…</c> methods.
/// </summary>
public abstract class AdPluginControllerBase : SharedObjectWithDisposeFlagCheck, IAdPluginController
{
    private bool initStarted_;

    public event Action<bool>? RewardedAdLoadedChanged;

    public event Action<bool>? InterstitialAdLoadedChanged;

    public event Action<bool>? OfferwallAdLoadedChanged;

    public event Action? RewardedAdRewarded;

    public event Action? OfferwallAdRewarded;

    public event Action? RewardedAdClosed;

    public event Action? OfferwallAdClosed;

    public event Action? InterstitialAdClosed;

    public event Action? RewardedAdOpen;

    public event Action? OfferwallAdOpen;

    public event Action? InterstitialAdOpen;

    public event Action<AdImpressionData>? ImpressionEvent;

    public bool IsInitialized { get; set; }

    /// <summary>Starts the network, unless its registration has done so already.</summary>
    public virtual void InitPlugin()
    {
        if (initStarted_)
            return;
        initStarted_ = true;
        OnInitPlugin();
    }

    /// <summary>Shows an ad. Does nothing, and raises no event, while the network is not ready or has no ad.</summary>
    public virtual void ShowAd(AdUnit unit)
    {
        var loaded = AdIsLoaded(unit);
        Log.Info("Try show ad {0}: initialized {1}, loaded {2}", unit, IsInitialized, loaded);
        if (IsInitialized && loaded)
            PluginShowAd(unit);
    }

    public virtual bool AdIsLoaded(AdUnit unit) => DeveloperSettings.disableAllAds || IsAdLoaded(unit);

    public virtual Action<bool>? GetLoadedAction(AdUnit adUnit) =>
        OfUnit(adUnit, RewardedAdLoadedChanged, InterstitialAdLoadedChanged, OfferwallAdLoadedChanged);

    public abstract void LoadInterstitial();

    public virtual void OnRewarded(AdUnit unit) => OfUnit(unit, RewardedAdRewarded, null, OfferwallAdRewarded)?.Invoke();

    protected override void Initialize() => OnInitialize();

    protected virtual void OnInitialize() => InitPlugin();

    protected virtual void OnInitPlugin()
    {
    }

    protected abstract void PluginShowAd(AdUnit unit);

    protected abstract bool IsAdLoaded(AdUnit unit);

    protected void OnLoadedChanged(AdUnit unit, bool loaded)
    {
        Log.Info("[ADS] {0} ads loaded changed: {1}", unit, loaded);
        GetLoadedAction(unit)?.Invoke(loaded);
    }

    protected void OnOpen(AdUnit unit) => OfUnit(unit, RewardedAdOpen, InterstitialAdOpen, OfferwallAdOpen)?.Invoke();

    protected void OnClosed(AdUnit unit) => OfUnit(unit, RewardedAdClosed, InterstitialAdClosed, OfferwallAdClosed)?.Invoke();

    protected void OnImpression(AdImpressionData data) => ImpressionEvent?.Invoke(data);

    private static T? OfUnit<T>(AdUnit unit, T? rewarded, T? interstitial, T? offerwall) where T : Delegate => unit switch
    {
        AdUnit.Rewarded => rewarded,
        AdUnit.Interstitial => interstitial,
        AdUnit.Offerwall => offerwall,
        _ => null,
    };
}
