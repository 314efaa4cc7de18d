/// <summary>A pooled item that is notified when it is released to its pool.</summary>
public interface IRollPoolItem : IDisposable
{
    void OnRelease();
}

/// <summary>A pool that can take back all its rented items at once.</summary>
public interface IRentDynamicPool : IDisposable
{
    void ReleaseAll();
}

public interface IRentDynamicPool<T> : IRentDynamicPool
{
    void Release(T item);

    T Rent();
}

/// <summary>An object pool that tracks which of its items are rented.</summary>
public sealed class RentPool<TItem> : IRentDynamicPool<TItem> where TItem : class, IRollPoolItem
{
    private readonly Func<TItem> constructor_;
    private readonly Queue<TItem> pool_ = new();
    private readonly HashSet<TItem> rent_ = [];

    /// <param name="capacity">How many items are created up front.</param>
    public RentPool(Func<TItem> constructor, int capacity)
    {
        constructor_ = constructor;
        for (var i = 0; i < capacity; i++)
            pool_.Enqueue(constructor());
    }

    public TItem Rent()
    {
        if (!pool_.TryDequeue(out var item))
            item = constructor_();
        rent_.Add(item);
        return item;
    }

    public void Release(TItem item)
    {
        if (!rent_.Contains(item))
        {
            Exc.Report(
                ExcMap.RUNTIME_ERROR,
                $"RentPool: trying to release object that is not rented: {ExceptionArgs.TextOf(item)}");
            return;
        }

        item.OnRelease();
        rent_.Remove(item);
        pool_.Enqueue(item);
    }

    public void ReleaseAll()
    {
        foreach (var item in rent_)
        {
            item.OnRelease();
            pool_.Enqueue(item);
        }

        rent_.Clear();
    }

    /// <summary>Releases and disposes all items, the rented ones included.</summary>
    public void Dispose()
    {
        foreach (var item in pool_.Concat(rent_))
        {
            item.OnRelease();
            item.Dispose();
        }

        pool_.Clear();
        rent_.Clear();
    }
}
