namespace Inventory;

/// <summary>An item at a level, as the view of a mob is told to load it.</summary>
public interface ILeveledItem
{
    IItemEntry ItemEntry { get; }

    int Level { get; }
}
