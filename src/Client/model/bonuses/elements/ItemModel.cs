using SharedModel;
using SpriteAtlasModule;

namespace Bonuses;

/// <summary>How an item was merged with others. An item keeps the widest mode that it took part in.</summary>
[Flags]
public enum BonusCombineMode
{
    None = 0,
    SameEntry = 4,
    SameType = 8,
    Combined = SameEntry | SameType,
}

/// <summary>One reward that came out of a bonus. The controller of its element's type knows what it means.</summary>
public class ItemModel : ObjectWithComponents<ItemModel, ItemModelComponentBase>, IComparable<ItemModel>
{
    public BonusElementsEntry bonusItemEntry;
    public Context context;
    public LevelRarity levelRarity;

    /// <summary>The smallest and largest amount. The minimum is 0 for an item that is not guaranteed.</summary>
    public IntRange countRange;
    public bool guaranteed = true;
    public bool? displayAsGuaranteed;
    public bool received;
    public bool? overrideCombineOnReceive;
    public BonusCombineMode combineMode;

    /// <summary>True when the item represents a whole nested bonus. It then merges only with other such items.</summary>
    public bool locked;

    /// <summary>The record of the player's state that the item was created from, if any.</summary>
    public AbstractSharedModel? SharedModelNode;
    public IIdentifiable? Identifiable;
    public Action? syncWithModel;

    // For element controllers and screens. Nothing in this game sets them.
    public int parentEntryId;
    public int rootBonusId;
    public int preferredItemId;
    public bool isPremiumBonus;
    public bool tempWeapon;
    public CachedContentLink<SpritesEntry> overridenIcon;
    public string? overridenTitle;

    private BonusElementsUtils? utils_;

    /// <summary>True once the count was set, so that 0 means zero and not "use the element's amount".</summary>
    private bool hasCount_;
    private ItemModel[]? rolledItems_;

    public ItemModel(Context context, BonusElementsEntry element)
    {
        this.context = context;
        bonusItemEntry = element;
    }

    /// <summary>Creates an item that comes from no bonus. Set its <see cref="context"/> before it is compared or shown.</summary>
    public ItemModel(ContentLink<BonusElementTypeEntry> type, int count)
        : this(null!, new BonusElementsEntry { Type = type, Value = count })
    {
        received = true;
        this.count = count;
    }

    public int typeId => bonusItemEntry.Type.Id;

    public BonusElementTypeEntry? TypeEntry => bonusItemEntry.Type.Entry;

    public bool TryCombineOnReceive => overrideCombineOnReceive ?? TypeEntry is { GroupOnReceive: not 0 };

    public BonusElementsUtils Utils => utils_ ??= context.GetSharedObject<BonusElementsUtils>();

    /// <summary>The amount: the maximum of {countRange}.</summary>
    public int count
    {
        get => countRange.max;
        set => SetCount(value);
    }

    public int resultLevel => levelRarity.level;

    public bool IsCombinedByType => (combineMode & BonusCombineMode.SameType) != 0;

    public bool IsCombined => (combineMode & BonusCombineMode.Combined) != 0;

    public string? sharedModelId => Identifiable?.Id;

    public static ItemModel Create(BonusRollArgs args, BonusElementsEntry element) =>
        args.context.GetSharedObject<BonusElementsUtils>().Get(element.Type.Id).CreateItem(args, element);

    public void SetEntry(BonusElementsEntry element) => bonusItemEntry = element;

    public void SetCount(int count)
    {
        countRange.max = count;
        hasCount_ = true;
    }

    public int GetCount()
    {
        if (hasCount_ || count != 0)
            return count;
        return bonusItemEntry.Value == 0 && !received ? 1 : bonusItemEntry.Value;
    }

    /// <summary>Sets the count to the element's amount, unless the item already has a count.</summary>
    /// <param name="force">Counts the amount as certain.</param>
    public void TryGetDefaultCount(bool force)
    {
        if (!hasCount_ && countRange.IsZero)
            countRange = new IntRange(force || guaranteed || received ? bonusItemEntry.Value : 0, bonusItemEntry.Value);
    }

    public IntRange GetLevel() => levelRarity.levelRange ?? default;

    public int GetLevelMin() => GetLevel().min;

    public int GetLevelMax() => GetLevel().max;

    /// <summary>Refreshes the item from the player's state.</summary>
    public void Sync()
    {
        var overridenRarity = levelRarity.overridenRarity;
        syncWithModel?.Invoke();
        if (TryGetComponentsByInterface<ISyncComponent>(out var components))
            foreach (var component in components)
                component.Sync();
        levelRarity.overridenRarity = overridenRarity;
    }

    /// <summary>Compares for display order: by type, the rarest first, premium items at the end.</summary>
    public int CompareTo(ItemModel? other)
    {
        if (other is null)
            return 1;
        if (other == this)
            return 0;
        var order = (isPremiumBonus, TypeEntry?.Sort, typeId).CompareTo((other.isPremiumBonus, other.TypeEntry?.Sort, other.typeId));
        if (order == 0)
            order = Utils.Get(this).Compare(this, other);
        return order != 0 ? order : other.levelRarity.ResultRarity.CompareTo(levelRarity.ResultRarity);
    }

    public override string ToString() => $"Bonus Roulette Item - Entry:{bonusItemEntry} Result item: {typeId}";

    /// <summary>Returns a shallow copy, which shares this item's components.</summary>
    internal ItemModel Copy() => (ItemModel)MemberwiseClone();

    /// <summary>Returns what the player gets for this item: the rolled items as they were before merging, because a merge may mix currencies.</summary>
    internal ItemModel[] GetRolledItems() => rolledItems_ ?? [Copy()];

    internal void SetRolledItems(IEnumerable<ItemModel> items) => rolledItems_ = [.. items.SelectMany(item => item.GetRolledItems())];
}
