using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;
using SharedModel;

namespace Bonuses;

/// <summary>Creates and gives the items of one bonus element type. Its id in the type table is the tech title of that type.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class BonusElementController
{
    public string TypeId = "";

    /// <summary>The element type's row; null for the default controller.</summary>
    public BonusElementTypeEntry? typeEntry;

    /// <summary>The class of the records that it can turn into items.</summary>
    public virtual Type? ModelType => null;

    public virtual bool GroupByDefault => true;

    public ItemModel CreateItem(BonusRollArgs args, BonusElementsEntry element)
    {
        var item = new ItemModel(args.context, element) { levelRarity = args.levelRarity ?? default };
        InitItem(args, item);
        return item;
    }

    public ItemModel? CreateFromModel(AbstractSharedModel record)
    {
        if (InnerCreateFromModel(record) is not { } item)
            return null;
        item.SharedModelNode = record;
        item.Identifiable = record as IIdentifiable;
        item.received = true;
        InitItem(null, item);
        return item;
    }

    public void InitItem(BonusRollArgs? args, ItemModel item)
    {
        OnCreate(args, item);
        item.Utils.AssignComponents(item, this);
        item.Sync();
    }

    public bool TryCast<T>(ItemModel item, [NotNullWhen(true)] out T? result) where T : class
    {
        result = (T?)TryCast(item, typeof(T));
        return result is not null;
    }

    public virtual object? TryCast(ItemModel item, Type type) => null;

    /// <summary>A hook that sets up a new item.</summary>
    /// <param name="args">Null for an item that comes from no roll.</param>
    public virtual void OnCreate(BonusRollArgs? args, ItemModel item)
    {
    }

    public virtual bool TryGroup(ItemModel group, ItemModel item, ref BonusCombineMode mode, BonusRollArgs args) => GroupByDefault;

    public virtual ContentItem? GetMainLinkedItem(BonusElementsEntry element) => null;

    public virtual ContentItem[]? GetLinkedItems(BonusElementsEntry element) => null;

    /// <summary>Gives the item to the player. Inside a command only.</summary>
    public abstract void AddToModel(BonusRollArgs args, ItemModel item);

    public virtual ExtreactSubBonusesResult GetExtractMode(BonusRollArgs args, ItemModel item, out BonusEntry? subBonus)
    {
        subBonus = null;
        return ExtreactSubBonusesResult.ReturnAsItem;
    }

    public virtual int Compare(ItemModel a, ItemModel b) => 0;

    /// <summary>Returns the class of the table row that an element's object id refers to, or null if it refers to no row.</summary>
    public abstract Type? GetEntryType();

    protected virtual ItemModel? InnerCreateFromModel(AbstractSharedModel record) => null;
}

/// <summary>Base of the controllers for elements whose object is the id of a <typeparamref name="T"/> row.</summary>
public abstract class BonusElementModelController<T> : BonusElementController where T : ContentItem
{
    public virtual T? GetMainEntry(ItemModel item) => item.bonusItemEntry.GetLink<T>().Entry;

    public override ContentItem? GetMainLinkedItem(BonusElementsEntry element) => element.GetLink<T>().Entry;

    public override ContentItem[]? GetLinkedItems(BonusElementsEntry element) => GetMainLinkedItem(element) is { } row ? [row] : [];

    public override Type GetEntryType() => typeof(T);
}
