namespace Bonuses;

/// <summary>Base of the components that an assigner adds to the items of one controller.</summary>
public class ItemModelComponentBase : DisposableList, IComponent<ItemModel>, IComparable<ItemModelComponentBase>
{
    protected ItemModel master_ = null!;

    public virtual int Priority => 0;

    public virtual void Init(ItemModel master)
    {
        master_ = master;
        OnInit();
    }

    public virtual void OnRelease()
    {
        master_ = null!;
        Dispose();
    }

    public virtual int CompareTo(ItemModelComponentBase? other) => other is null ? 1 : Priority.CompareTo(other.Priority);

    protected virtual void OnInit()
    {
    }
}

/// <summary>A component that can veto merging another item into its own item.</summary>
public interface IGroupableItemComponent
{
    bool TryGroup(ItemModel item, ref BonusCombineMode mode);
}

/// <summary>A component that mirrors part of the player's state, and is refreshed by <see cref="ItemModel.Sync"/>.</summary>
public interface ISyncComponent
{
    void Sync();
}
