/*
 * Represents one spot for items and remembers those it was asked to keep. SetItem records the item
 * if told to, then SetItemAnchor sends it here by joining the slot's own target with the caller's
 * starting point.
 */
using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>A place where items are put down.</summary>
public sealed class ItemSlot(Transform? anchor, Vector3 pos, bool isGroundSlot, int columnIndex)
{
    public readonly bool IsGroundSlot = isGroundSlot;
    public readonly int ColumnIndex = columnIndex;
    public readonly List<ProductionItem> ItemControllers = [];

    public bool IsEmpty => ItemControllers.Count == 0;

    public Vector3 Position => pos;

    /// <param name="cache">The slot keeps the item.</param>
    public void SetItem(ProductionItem item, float time, Action? callback, bool cache, ItemAnchorSettings startingArgs)
    {
        if (cache)
            ItemControllers.Add(item);
        SetItemAnchor(item, time, callback, startingArgs);
    }

    /// <summary>
    /// Takes only the three start fields from startingArgs; its other fields are ignored.
    /// </summary>
    public void SetItemAnchor(ProductionItem item, float time, Action? callback, ItemAnchorSettings startingArgs) =>
        item.TrySetAcnhor(new ItemAnchorSettings
        {
            Anchor = anchor,
            Position = pos,
            Time = time,
            Callback = callback,
            StartAnchor = startingArgs.StartAnchor,
            StartPosition = startingArgs.StartPosition,
            StartRotation = startingArgs.StartRotation,
        });

    public void Release()
    {
        // Loops over a copy, since a release runs callbacks, and one that changes this list would
        // break the loop.
        foreach (var item in ItemControllers.ToArray())
            item.Release();
    }

    /// <summary>
    /// Forgets the items without releasing them.
    /// </summary>
    public void Clear() => ItemControllers.Clear();
}
