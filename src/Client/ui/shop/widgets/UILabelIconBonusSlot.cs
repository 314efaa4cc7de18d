using System.Numerics;
using Bonuses;
using MoneySharedLogic;
using ObrelEngine;
using SpriteAtlasModule;
using UIModule;

namespace Shop;

/// <summary>Shows one item of a bonus as icon and amount.</summary>
public sealed class UILabelIconBonusSlot : DisposableList
{
    private readonly Context context_;
    private readonly BonusElementsUtils bonusUtils_;
    private readonly IconsManager iconsManager_;

    public UILabelIconBonusSlot(LabelIconHierarchy hierarchy, Context context)
    {
        (Hierarchy, context_) = (hierarchy, context);
        bonusUtils_ = context.GetSharedObject<BonusElementsUtils>();
        iconsManager_ = context.GetSharedObject<IconsManager>();
        hierarchy.SecondLabel.OrNone()?.SceneObject.SetActive(false);
    }

    public LabelIconHierarchy Hierarchy { get; }

    public ItemModel? Item { get; private set; }

    public RectTransform IconRect => (RectTransform)Hierarchy.Icon.Transform;

    public bool IsActive => Hierarchy.SceneObject.ActiveSelf;

    /// <summary>Asks the counter of each shown currency to play a flight of icons from that currency's slot.</summary>
    /// <param name="callback">Runs when the first flight has ended, or at once when no counter takes one.</param>
    /// <returns>Whether any slot shows money.</returns>
    public static bool SendFlyingIcons(IEnumerable<UILabelIconBonusSlot> slots, Action? callback)
    {
        var showsMoney = false;
        foreach (var slot in slots)
        {
            if (slot.RaiseFlight(callback) is not { } flight)
                continue;
            showsMoney = true;
            if (flight.isTaken)
                callback = null;
        }

        callback.SafeInvoke();
        return showsMoney;
    }

    /// <summary>Shows the item, or hides the slot if the item has no display data.</summary>
    public void Init(ItemModel item)
    {
        Item = item;
        var data = bonusUtils_.GetViewData(item);
        SetActive(data is not null);
        if (data is null)
            return;
        Hierarchy.Label.Text = Hierarchy.prefix + MoneyUtils.FormatNumber(data.count);
        iconsManager_.AssignIcon(data.icon, Hierarchy.Icon);
    }

    /// <summary>Rolls the bonus and shows its first item.</summary>
    public void InitSingleBonus(ContentLink<BonusEntry> bonus)
    {
        if (bonus.Entry is { } row && context_.GetSharedObject<BonusRoll>().RollItems(row) is [var first, ..])
            Init(first);
    }

    public void SetActive(bool value) => Hierarchy.SceneObject.SetActive(value);

    public void SetSecondLabel(string text)
    {
        if (Hierarchy.SecondLabel.OrNone() is not { } label)
            return;
        label.Text = text;
        label.SceneObject.SetActive(true);
    }

    private UIFlyingIconsArgs? RaiseFlight(Action? callback)
    {
        if (!IsActive || Item is null || bonusUtils_.GetViewController(Item) is not MoneyBonusElementViewController view || view.GetData(Item) is not { } money)
            return null;
        var flight = new UIFlyingIconsArgs { startPosition = IconRect.Position.AsVector2(), count = money.count, callback = callback };
        (FlyingIconsGlobalEvent.moneyType, FlyingIconsGlobalEvent.args) = (money.id, flight);
        context_.events.Invoke<FlyingIconsGlobalEvent>();
        return flight;
    }
}
