using Bonuses;
using SharedModel;
using ShopSharedLogic;

namespace Shop;

/// <summary>Rolls each of the item's bonuses once and shows it. A purchase gives the roll that was shown.</summary>
public sealed class ShopConstructorBonusesComponent : ShopConstructorComponent<ShopConstructorBonus>
{
    private readonly Dictionary<int, List<UILabelIconBonusSlot>> slots_ = [];

    /// <summary>The whole roll of each index, with the items that no slot shows.</summary>
    private readonly Dictionary<int, List<ItemModel>> bonuses_ = [];
    private SharedCommandsManager commandsManager_ = null!;

    public IReadOnlyDictionary<int, List<UILabelIconBonusSlot>> Slots => slots_;

    public IReadOnlyCollection<UILabelIconBonusSlot> GetSlots(int bonusIndex) => slots_.GetValueOrDefault(bonusIndex) ?? [];

    /// <summary>Submits the purchase command for the roll of this index.</summary>
    /// <param name="finished">Called with the outcome of the purchase.</param>
    /// <returns>False when there is no such roll.</returns>
    public bool TryAddBonuses(int index, Action<CommandOutcome>? finished = null)
    {
        if (!bonuses_.TryGetValue(index, out var roll))
            return false;
        commandsManager_.Add(new PurchaseShopItemCommand(master_.Entry.Id, index, roll), outcome => finished?.Invoke(outcome));
        return true;
    }

    protected override void OnStart(ShopConstructorBonus[] elements)
    {
        commandsManager_ = master_.Context.GetSharedObject<SharedCommandsManager>();
        foreach (var element in elements)
        {
            var widget = AddDisposable(new UIBonusWidget(element.items, master_.Context));
            slots_[element.index] = widget.Slots;
            if (master_.Entry.Bonuses.LastOrDefault(row => row.Index == element.index) is { Bonus.Entry: { } bonus } row)
                InitBonus(widget, row, bonus);
            else
                widget.InitBonus([]);
        }
    }

    private void InitBonus(UIBonusWidget widget, ShopItemBonusesEntry row, BonusEntry bonus)
    {
        if (!bonuses_.TryGetValue(row.Index, out var roll))
            bonuses_[row.Index] = roll = master_.Context.GetSharedObject<BonusRoll>().RollItems(bonus);
        widget.ShowRoll(roll);
        if (row.BonusMultiplier <= 0)
            return;
        foreach (var slot in widget.Slots.Where(slot => slot.IsActive))
            slot.SetSecondLabel($"{(int)(slot.Item!.count / row.BonusMultiplier)}");
    }
}
