using ObrelEngine.Utils;

/// <summary>A shuffle bag: returns elements in random order, all of them equally often in each cycle.</summary>
public sealed class RandomBagList<T>
{
    private readonly List<T> initialList_;
    private readonly List<T> bag_;
    private readonly int variationsRange_;

    /// <param name="variationsRange">How often each element comes up in a cycle, at least once.</param>
    public RandomBagList(ICollection<T> elements, int variationsRange)
    {
        if (elements is null || elements.Count == 0)
            throw new ArgumentException("Failed to create random bag from empty collection");
        variationsRange_ = Math.Max(1, variationsRange);
        initialList_ = [.. elements];
        bag_ = new List<T>(initialList_.Count * variationsRange_);
        Reset();
    }

    public T Pop()
    {
        if (bag_.Count == 0)
            Reset();
        var element = bag_[0];
        bag_.RemoveAt(0);
        return element;
    }

    private void Reset()
    {
        bag_.Clear();
        for (var i = 0; i < variationsRange_; i++)
            bag_.AddRange(initialList_);
        bag_.Shuffle();
    }
}
