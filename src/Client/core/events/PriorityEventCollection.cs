/// <summary>
/// The subscriptions of a priority event. A pass calls every live entry at most once, by ascending sort value and then in the order of
/// subscription. Entries may be added and removed meanwhile, and the event may be raised again from inside a handler.
/// </summary>
public sealed class PriorityEventCollection<T> : IDisposable where T : PriorityEventElement
{
    private const int DeepestRaise = 64;

    private static readonly Predicate<T> isDisposed_ = static element => element.Disposed;

    /// <summary>How many calls a pass may make beyond the number of entries it started with.</summary>
    public int maxNewIterations = 256;

    /// <summary>The message of the overflow error.</summary>
    public string? debugName;

    private List<T>? list_;
    private int version_;
    private int depth_;
    private bool runaway_;

    public int Count => list_?.Count ?? 0;

    public bool Raising => depth_ > 0;

    public T this[int index] => list_![index];

    public void Add(T item)
    {
        list_ ??= [];

        // An event that is never raised would otherwise keep its ended entries for ever.
        if (list_.Count == list_.Capacity)
            list_.RemoveAll(isDisposed_);

        var place = list_.Count;
        while (place > 0 && list_[place - 1].Sort > item.Sort)
            place--;
        list_.Insert(place, item);
        version_++;
    }

    public bool Contains(PriorityEventElement element)
    {
        for (var i = 0; i < Count; i++)
            if (list_![i].Equals(element))
                return true;
        return false;
    }

    /// <summary>Calls <paramref name="tryInvoke"/> for each live entry. Failures are reported, and the others still run.</summary>
    /// <exception cref="OverflowException">The event keeps growing, or keeps raising itself.</exception>
    public void Iterate(Action<T> tryInvoke)
    {
        if (list_ is null)
            return;

        // Once too deep, every nested raise fails until the outermost has ended: a handler that raises its event
        // twice would otherwise take 2^64 calls to unwind.
        if (runaway_ || depth_ == DeepestRaise)
        {
            runaway_ = true;
            throw new OverflowException(debugName);
        }

        depth_++;
        try
        {
            Pass(list_, tryInvoke);
        }
        finally
        {
            if (--depth_ == 0)
                runaway_ = false;
        }
    }

    public T RemoveAt(int index)
    {
        var entry = list_![index];
        list_.RemoveAt(index);
        version_++;
        return entry;
    }

    /// <summary>Disposes and removes every entry equal to <paramref name="element"/>.</summary>
    public void IterateAndRemove(PriorityEventElement element)
    {
        // Disposing the given element makes it forget its handler, and then it equals nothing: it goes last.
        var isListed = false;
        for (var i = Count - 1; i >= 0; i--)
        {
            if (!list_![i].Equals(element))
                continue;
            var removed = RemoveAt(i);
            if (ReferenceEquals(removed, element))
                isListed = true;
            else
                removed.Dispose();
        }

        if (isListed)
            element.Dispose();
    }

    /// <summary>Removes the entries that match, testing from the last to the first.</summary>
    public void IterateAndRemove(Predicate<T> predicate)
    {
        for (var i = Count - 1; i >= 0; i--)
            if (predicate(list_![i]))
                RemoveAt(i);
    }

    public T[] ToArray() => list_?.ToArray() ?? [];

    /// <summary>Removes every entry without disposing it.</summary>
    public void Clear()
    {
        list_?.Clear();
        version_++;
    }

    /// <summary>Disposes every entry. The collection can be used again; a running pass stops.</summary>
    public void Dispose()
    {
        var list = Drop();
        for (var i = 0; i < list?.Count; i++)
            list[i].Dispose();
    }

    /// <summary>Drops all entries without disposing them. A running pass stops.</summary>
    public List<T>? Drop()
    {
        var list = list_;
        list_ = null;
        return list;
    }

    private void Pass(List<T> list, Action<T> tryInvoke)
    {
        Reset(list);
        var budget = list.Count + maxNewIterations;
        var index = 0;
        while (ReferenceEquals(list, list_) && index < list.Count)
        {
            var entry = list[index];
            if (entry.Invoked || entry.Disposed || entry.Spent)
            {
                index++;
                continue;
            }

            var version = version_;
            try
            {
                tryInvoke(entry);
            }
            catch (Exception exception)
            {
                Exc.Report(ExcMap.SAFE_INVOKE_ERROR, exc: exception);
            }

            // A nested pass may have cleared the mark of an entry that it didn't call.
            entry.Invoked = true;
            index = version == version_ ? index + 1 : 0;
            if (--budget == 0)
                throw new OverflowException(debugName);
        }
    }

    private void Reset(List<T> list)
    {
        var anyDisposed = false;
        foreach (var entry in list)
        {
            anyDisposed |= entry.Disposed;
            entry.Invoked = false;
        }

        if (!anyDisposed)
            return;
        list.RemoveAll(isDisposed_);
        version_++;
    }
}
