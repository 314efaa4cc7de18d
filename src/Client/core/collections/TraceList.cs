using System.Collections;

namespace ObrelEngine.Utils;

/// <summary>A list that keeps its newest items: adding to a full one drops the oldest.</summary>
public sealed class TraceList<T> : IList<T>
{
    private readonly List<T> items_ = [];

    public TraceList(uint maxSize)
    {
        ArgumentOutOfRangeException.ThrowIfZero(maxSize);
        MaxSize = maxSize;
    }

    /// <summary>The size limit. Lowering it trims nothing by itself, and each later addition drops one item only.</summary>
    public uint MaxSize { get; set; }

    public int Count => items_.Count;

    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => items_[index];
        set => items_[index] = value;
    }

    public void Add(T item)
    {
        if (items_.Count >= MaxSize)
            items_.RemoveAt(0);
        items_.Add(item);
    }

    public void Clear() => items_.Clear();

    public bool Contains(T item) => items_.Contains(item);

    public void CopyTo(T[] array, int arrayIndex) => items_.CopyTo(array, arrayIndex);

    public bool Remove(T item) => items_.Remove(item);

    public IEnumerator<T> GetEnumerator() => items_.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public int IndexOf(T item) => items_.IndexOf(item);

    public void Insert(int index, T item) => items_.Insert(index, item);

    public void RemoveAt(int index) => items_.RemoveAt(index);
}
