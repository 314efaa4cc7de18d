using System.Collections.ObjectModel;

namespace MobGraphics;

/// <summary>A list that raises an event after an item was added or removed.</summary>
public sealed class ObservableList<T> : Collection<T> where T : IComparable<T>
{
    public event Action<T>? ItemAdded;

    public event Action<T>? ItemRemoved;

    /// <summary>The underlying list. Changes to it raise no events.</summary>
    internal List<T> Storage => (List<T>)Items;

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        ItemAdded?.Invoke(item);
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        ItemRemoved?.Invoke(item);
    }

    protected override void SetItem(int index, T item)
    {
        RemoveItem(index);
        InsertItem(index, item);
    }

    protected override void ClearItems()
    {
        while (Count > 0)
            RemoveItem(Count - 1);
    }
}
