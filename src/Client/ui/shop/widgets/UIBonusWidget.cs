using Bonuses;
using UIModule;

namespace Shop;

/// <summary>Shows the items of a bonus in a row of slots. Nothing is written to the player's state.</summary>
public sealed class UIBonusWidget : DisposableList
{
    private readonly Context context_;

    public UIBonusWidget(IEnumerable<LabelIconHierarchy> hierarchies, Context context)
    {
        context_ = context;
        Slots = [.. hierarchies.Select(hierarchy => AddDisposable(new UILabelIconBonusSlot(hierarchy, context)))];
    }

    public List<UILabelIconBonusSlot> Slots { get; }

    public void InitBonus(BonusEntry bonus) => ShowRoll(context_.GetSharedObject<BonusRoll>().RollItems(bonus));

    /// <summary>Shows one item in each slot. Spare slots are hidden, and spare items are not shown.</summary>
    public void InitBonus(IReadOnlyList<ItemModel> items)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            if (i < items.Count)
                Slots[i].Init(items[i]);
            else
                Slots[i].SetActive(false);
        }
    }

    /// <summary>Shows a roll, skipping the items that have no display data.</summary>
    public void ShowRoll(List<ItemModel> roll)
    {
        var utils = context_.GetSharedObject<BonusElementsUtils>();
        InitBonus(roll.FindAll(item => utils.GetViewData(item) is not null));
    }

    /// <param name="callback">Runs when the first flight has ended, or at once when there is none.</param>
    public void SendFlyingIcons(Action? callback) => UILabelIconBonusSlot.SendFlyingIcons(Slots, callback);
}
