using AdsGameLogic;
using MoneyContent;
using MoneyModule;
using MoneySharedLogic;
using ObrelEngine;
using SharedModel;
using UIActionsBusModule;

namespace Shop;

/// <summary>
/// A buy button for a price in game currency, or for one paid with an ad. It only checks the price and raises an event; its owner makes the
/// purchase.
/// </summary>
public sealed class UniversalPurchaseButton : DisposableList
{
    private readonly UniversalPurchaseButtonHierarchy hierarchy_;
    private readonly UIMoneyWidget? priceWidget_;
    private readonly TicketsRewardedButton? adsButton_;
    private readonly Context context_;
    private UniversalPurchaseButtonLocalization? localization_;

    /// <summary>The price; null means free.</summary>
    private MoneyBatch? moneyBatch_;

    public UniversalPurchaseButton(UniversalPurchaseButtonHierarchy hierarchy, Context context, IconArgs? iconArgs = null)
    {
        (hierarchy_, context_) = (hierarchy, context);
        if (hierarchy.adsButton.Exists())
            adsButton_ = AddDisposable(new TicketsRewardedButton(hierarchy.adsButton, context, Announce, ""));
        Register(hierarchy.commonButton.OrNone()?.Button);
        Register(hierarchy.purchaseButton);

        if (hierarchy.priceLabel.Exists())
            priceWidget_ = AddDisposable(new UIMoneyWidget(hierarchy.priceLabel, context));
        else if (hierarchy.price.Exists())
            priceWidget_ = AddDisposable(new UIMoneyWidget(hierarchy.price, context, ""));
        if (iconArgs is not null)
            priceWidget_?.iconArgs = iconArgs;
        Subscribe(context.events.Subscribe<MoneyChangedGlobalEvent>(Update));
    }

    /// <summary>Raised on a click when the player can afford the price, or has paid with an ad or a ticket.</summary>
    public event Action<UniversalPurchaseButton>? OnPurchase;

    public int Index => hierarchy_.index;

    public void Init(MoneyBatchEntry? priceEntry, Color? notEnoughColor)
    {
        // An ad price holds no money, so a buy button beside it would give the item away.
        var isForAds = priceEntry is { ForAdsBool: true };
        adsButton_?.SetActive(isForAds);
        hierarchy_.commonButton.OrNone()?.SetActive(!isForAds);
        hierarchy_.purchaseButton.OrNone()?.SceneObject.SetActive(!isForAds);
        Init(new MoneyBatch(priceEntry), notEnoughColor);
    }

    public void Init(MoneyBatch price, Color? notEnoughColor)
    {
        moneyBatch_ = price;
        priceWidget_?.notEnoughColor = notEnoughColor;
        priceWidget_?.SetActive(true);
        priceWidget_?.Init(price);
        hierarchy_.freeLabel.OrNone()?.SceneObject.SetActive(price.IsEmpty);
    }

    public void SetAdsTriggerAndName(string trigger, string? name) => adsButton_?.SetRewardTriggerAndName(trigger, name);

    public void SetLocalization(UniversalPurchaseButtonLocalization localization)
    {
        localization_ = localization;
        Update();
    }

    public void Update()
    {
        if (localization_ is not null)
            priceWidget_?.prefix = localization_.pricePrefix;
        priceWidget_?.Update();
        if (localization_ is not { } texts)
            return;
        var label = moneyBatch_ is { HasValues: true } ? texts.commonLabel : texts.freeLabel ?? texts.commonLabel;
        hierarchy_.commonButton.OrNone()?.Label.Text = label;
        hierarchy_.freeLabel.OrNone()?.Text = label;
        if (adsButton_ is not null)
            hierarchy_.adsButton!.Label.Text = adsButton_.ForTickets() ? texts.forTicketsLabel : texts.adsLabel;
    }

    private void Register(Button? button)
    {
        if (button.Exists())
            AddDisposable(context_.GetSharedObject<ActionsBusController>().CommonButton(button, CommonButtonHandler));
    }

    private void CommonButtonHandler()
    {
        if (moneyBatch_ is null || TryPurchase(moneyBatch_))
            Announce();
    }

    /// <summary>Checks the balance. If it is too low, asks to open the shop at the first missing currency that the shop sells.</summary>
    private bool TryPurchase(MoneyBatch price)
    {
        if (MoneyUtils.IsEnoughMoney(context_.GetSharedObject<ISharedModelManager>(), price, out MoneyBatch missing))
            return true;
        if (missing.Select(money => money.Entry?.ShopItem.Entry).FirstOrDefault(item => item is not null) is { } source)
        {
            OpenShopGlobalEvent.item = source;
            context_.InvokeEvent<OpenShopGlobalEvent>(true, true);
        }

        return false;
    }

    private void Announce() => OnPurchase.SafeInvoke(this);
}
