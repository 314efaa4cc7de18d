/*
 * Counts down on a card from the purchase and discount times in the item's shared model record.
 * The second tick drives Update, which redraws while time is left. At zero it draws the idle state
 * once, raises UpdateShopItemGlobalEvent and then stays quiet until time is left again. A purchase
 * with the same index calls Update at once instead of waiting for the next tick.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;

namespace Shop;

/// <summary>One countdown of a card: the cooldown after a purchase, or the end of a discount.</summary>
public sealed class ShopConstructorTimer : DisposableList
{
    private readonly ShopConstructorTimerHierarchy hierarchy_;
    private readonly ShopItemTimerEntry? timerEntry_;
    private readonly string recordKey_;
    private readonly Context context_;
    private readonly ISharedModelManager manager_;
    private readonly ITimeManager timeManager_;
    /// <summary>
    /// True once the idle state was drawn and the event raised; a running countdown clears it, so
    /// each run ends in one event.
    /// </summary>
    private bool isEventSent_;

    /// <param name="timerEntry">Null for a discount's countdown.</param>
    public ShopConstructorTimer(ShopConstructorTimerHierarchy hierarchy, ShopItemsEntry shopItemEntry, ShopItemTimerEntry? timerEntry, ShopWidgetConstructor master)
    {
        (hierarchy_, timerEntry_, recordKey_, context_) = (hierarchy, timerEntry, RecordKey.Of(shopItemEntry.Id), master.Context);
        manager_ = context_.GetSharedObject<ISharedModelManager>();
        timeManager_ = context_.GetSharedObject<ITimeManager>();
        Subscribe(() => timeManager_.EachSecondTick += Update, () => timeManager_.EachSecondTick -= Update);
        // Sets the first state without waiting for a tick; a countdown that is already over raises
        // its event here.
        Update();
        master.ForEachComponents<IShopConstructorPurchaseComponent>(component =>
            Subscribe(() => component.OnPurchase += OnPurchase, () => component.OnPurchase -= OnPurchase));
    }

    public bool IsLocking => timerEntry_ is not null && SecondsLeft > 0;

    public int SecondsLeft
    {
        get
        {
            // An item without a record counts as idle.
            if (manager_.GetNode<ShopItemSharedModel>(recordKey_) is not { } record)
                return 0;
            var now = timeManager_.CurrentTimestamp;
            // With a purchase at 1000 and a Timer of 600 the cooldown ends at 1600. With
            // TillResetBool, Timer is ignored and only a purchase made on the current day locks
            // the item, until the daily reset.
            return timerEntry_ switch
            {
                null => TimeUtils.GetSecondsLeft(now, record.DiscountEndTimestamp),
                { TillResetBool: true } => TimeUtils.IsCurrentDay(now, record.LastPurchaseTimestamp) ? TimeUtils.GetDailyResetTimeLeft(now) : 0,
                _ => TimeUtils.GetSecondsLeft(now, record.LastPurchaseTimestamp + timerEntry_.Timer),
            };
        }
    }

    private void Update()
    {
        var seconds = SecondsLeft;
        var isRunning = seconds > 0;
        if (!isRunning && isEventSent_)
            return;

        Show(isRunning);
        hierarchy_.timer.Text = TimeUtils.GetTimeLeft(seconds, withSeconds: true);
        isEventSent_ = !isRunning;
        if (!isRunning)
            context_.events.Invoke<UpdateShopItemGlobalEvent>();
    }

    private void Show(bool isRunning)
    {
        foreach (var shown in hierarchy_.activeObjects)
            shown.SetActive(isRunning);
        foreach (var shown in hierarchy_.inactiveObjects)
            shown.SetActive(!isRunning);
        foreach (var group in hierarchy_.interactables)
            group.Interactable = !isRunning;
        foreach (var graphic in hierarchy_.colorableGraphics)
            graphic.SetActive(!isRunning);
    }

    private void OnPurchase(IShopConstructorPurchaseComponent component, int index)
    {
        // A discount's countdown has no entry, so null never equals the index and purchases pass
        // it by.
        if (timerEntry_?.Index == index)
            Update();
    }
}
