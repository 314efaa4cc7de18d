/*
 * Asks ShopSharedHelper once, at the card's start, for the in-app row whose discount applies, and
 * sets up all discount elements of the card from that row. With a row, the countdown then follows
 * the time manager's second tick; without one, the discount parts stay hidden and no tick is
 * subscribed. The end time is not kept here but read from the shared model at each update.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Purchasing;
using SharedModel;
using ShopSharedLogic;
using UIModule;

namespace Shop;

/// <summary>Starts the item's timed discount, and shows its label, old price and countdown. Whether it applies is decided once.</summary>
public sealed class ShopConstructorDiscountComponent : ShopConstructorComponent<OfferDiscountHierarchy>
{
    private ISharedModelManager manager_ = null!;
    private ITimeManager timeManager_ = null!;
    private OfferDiscountHierarchy[] elements_ = [];

    protected override void OnStart(OfferDiscountHierarchy[] elements)
    {
        // A card without discount elements leaves before the helper call, so it starts no
        // discount.
        if (elements.Length == 0)
            return;
        elements_ = elements;
        manager_ = master_.Context.GetSharedObject<ISharedModelManager>();
        timeManager_ = master_.Context.GetSharedObject<ITimeManager>();
        ShopSharedHelper.TrySetOfferDiscount(manager_, timeManager_, master_.Context.GetSharedObject<ISharedCommandsManager>(), master_.Entry, out var row);
        foreach (var element in elements)
            UpdateWidget(element, row);
        if (row is null)
            return;

        // Fills the countdown at once instead of leaving the template's text until the first tick.
        // It needs the managers and elements_ set above.
        UpdateTimer();
        Subscribe(() => timeManager_.EachSecondTick += UpdateTimer, () => timeManager_.EachSecondTick -= UpdateTimer);
    }

    /// <param name="row">Null when no discount applies.</param>
    private void UpdateWidget(OfferDiscountHierarchy element, ShopItemInappsEntry? row)
    {
        var applies = row is not null;
        element.DiscountLabel.SceneObject.SetActive(applies);
        element.DisountObject.SetActive(applies);
        // Switches the label's parent, so the timer label must not be a root object.
        element.TimerLabel.Transform.Parent!.SceneObject.SetActive(applies);
        element.OldPriceLabel.OrNone()?.SceneObject.SetActive(applies);
        if (row is null)
            return;

        // The row's OldPrice is also the price multiplier: 3 puts "3" in place of %amount%.
        element.DiscountLabel.Text = Localisation.Get(LangMap.offerDiscountLabel).Replace("%amount%", $"{row.OldPrice}");
        if (master_.Context.GetSharedObject<IStoreMediator>(allowLazy: false) is { } store && InAppPurchaseButtonController.GetOldPrice(store, row) is { } oldPrice)
            element.OldPriceLabel.OrNone()?.Text = oldPrice;
    }

    private void UpdateTimer()
    {
        // A missing record counts as an end timestamp of 0.
        var end = manager_.GetNode<ShopItemSharedModel>(RecordKey.Of(master_.Entry.Id))?.DiscountEndTimestamp ?? 0;
        var text = TimeUtils.GetTimeLeft(TimeUtils.GetSecondsLeft(timeManager_.CurrentTimestamp, end), withSeconds: true);
        foreach (var element in elements_)
            element.TimerLabel.Text = text;
    }
}
