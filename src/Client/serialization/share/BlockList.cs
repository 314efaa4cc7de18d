namespace Pordex.Share;

/// <summary>
/// A list for tens of thousands of small items. It grows by blocks instead of copying itself into ever larger arrays, and
/// once cleared it keeps the first block only.
/// </summary>
internal sealed class BlockList<T>
{
    private const int BlockBits = 9;
    private const int BlockSize = 1 << BlockBits;

    private readonly List<T[]> blocks_ = [];

    public int Count { get; private set; }

    public ref T this[int index]
    {
        get
        {
            if ((uint)index >= (uint)Count)
                throw new ArgumentOutOfRangeException(nameof(index), index, $"The list has {Count} items.");

            return ref blocks_[index >> BlockBits][index & BlockSize - 1];
        }
    }

    public void Add(T item)
    {
        if (Count == blocks_.Count << BlockBits)
            blocks_.Add(new T[BlockSize]);

        blocks_[Count >> BlockBits][Count & BlockSize - 1] = item;
        Count++;
    }

    public void Clear()
    {
        Count = 0;
        if (blocks_.Count == 0)
            return;

        blocks_.RemoveRange(1, blocks_.Count - 1);
        Array.Clear(blocks_[0]);
    }
}
