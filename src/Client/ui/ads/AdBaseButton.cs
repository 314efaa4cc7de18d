using Ads;
using AdsContent;
using MoneySharedLogic;
using ObrelEngine.Utils;
using UIActionsBusModule;
using UIModule;

namespace AdsGameLogic;

/// <summary>A button that shows an ad of its unit. It is blocked while none is loaded, and may carry a reward wheel.</summary>
public abstract class AdBaseButton<T> : DisposableList where T : AdButtonBaseHierarchy
{
    public readonly T hierarchy;

    protected readonly Context context_;
    protected readonly AdsGameController ads_;
    protected readonly AdBoosterController? boosterController_;

    private bool isLocked_;
    private float delay_;
    private EngineTimer? delayTimer_;

    protected AdBaseButton(T hierarchy, Context context, string elementId = UiUiElement.CommonButton)
    {
        this.hierarchy = hierarchy;
        context_ = context;
        ads_ = context.GetSharedObject<AdsGameController>();
        Update();

        var actionsBus = context.GetSharedObject<ActionsBusController>();
        if (hierarchy.AdBooster.Exists())
            boosterController_ = AddDisposable(new AdBoosterController(hierarchy, context));
        AddDisposable(actionsBus.Register(elementId, hierarchy.Button, HandleClick));
        AddDisposable(actionsBus.Register(elementId, hierarchy.BlockerButton, HandleBlockerClicked));
        ads_.SubscribeToAdLoad(Unit, UpdateButton);
        ads_.SubscribeToAdClose(Unit, HandleAdClosed);
    }

    public abstract AdUnit Unit { get; }

    /// <summary>Refreshes the button according to whether an ad is loaded.</summary>
    public void Update() => UpdateButton(ads_.IsAdLoaded(Unit));

    /// <summary>A locked button ignores clicks.</summary>
    public void LockButton(bool value) => isLocked_ = value;

    /// <summary>Starts the wheel, if the button has one, and takes the row's delay between click and ad.</summary>
    public void SetupBooster(AdBoostersEntry? entry, MoneyBatch money)
    {
        delay_ = entry?.AdDelay ?? 0;
        boosterController_?.Setup(entry, money);
    }

    /// <summary>The multiplier under the wheel's pointer, or 1.</summary>
    public int TryGetBoostModifier() => boosterController_?.TryGetBoosterModifier() ?? 1;

    protected override void OnDispose()
    {
        delayTimer_?.Dispose();
        ads_.UnsubscribeFromAdLoad(Unit, UpdateButton);
        ads_.UnsubscribeFromAdClose(Unit, HandleAdClosed);
    }

    protected virtual void HandleAdClosed() => Update();

    protected virtual void OnUpdate(bool adLoaded)
    {
    }

    /// <summary>Handles a click. Not called for a locked button, nor while an earlier click still waits for its ad.</summary>
    protected virtual void HandleShowAddCLicked()
    {
        boosterController_?.Stop();
        if (delay_ > 0)
            delayTimer_ = context_.GetSharedObject<EngineTimerManager>().SetTimer(delay_, enable: true).Subscribe(ShowAd);
        else
            ShowAd();
    }

    protected virtual void ShowAd()
    {
        delayTimer_ = null;
        ads_.ShowAd(Unit, OnSuccess, OnFail);
        Log.Info("[ADS] Button clicked {0}", Unit);
    }

    protected virtual void OnSuccess()
    {
    }

    protected virtual void OnFail()
    {
    }

    protected virtual void HandleBlockerClicked() => Log.Info("Ad is not yet loaded");

    private void HandleClick()
    {
        if (!isLocked_ && delayTimer_ is null)
            HandleShowAddCLicked();
    }

    private void UpdateButton(bool loaded)
    {
        hierarchy.Button.Interactable = loaded;
        hierarchy.BlockerButton.SceneObject.SetActive(!loaded);
        OnUpdate(loaded);
    }
}

public sealed class InterstitialButton(AdButtonBaseHierarchy hierarchy, Context context) : AdBaseButton<AdButtonBaseHierarchy>(hierarchy, context)
{
    public override AdUnit Unit => AdUnit.Interstitial;
}

public sealed class OfferwallButton(AdButtonBaseHierarchy hierarchy, Context context) : AdBaseButton<AdButtonBaseHierarchy>(hierarchy, context)
{
    public override AdUnit Unit => AdUnit.Offerwall;
}
