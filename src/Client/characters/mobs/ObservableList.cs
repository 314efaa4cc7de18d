using System.Collections.ObjectModel;

namespace MobGraphics;

/// <summary>A list that tells what was added and removed, after it happened.</summary>
public sealed class ObservableList<T> : Collection<T> where T : IComparable<T>
{
    public event Action<T>? ItemAdded;

    public event Action<T>? ItemRemoved;

    /// <summary>Equal items keep their order. Nobody is told.</summary>
    public void Sort() => ((List<T>)Items).StableSort(static (a, b) => a.CompareTo(b));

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
