using System.Collections;

namespace Zeltrove;

/// <summary>Base of the object pools that are not thread-safe.</summary>
public abstract class ObjectPool : IDisposable
{
    protected ICollection collection = Array.Empty<object>();

    public abstract void Dispose();

    public override string ToString() => $"ObjectPool {collection.GetType().Name}: {collection.Count}";
}

/// <summary>
/// An object pool that reuses released objects, oldest first. With a cap, objects marked free are reclaimed from whoever holds them instead
/// of creating new ones.
/// </summary>
public class ObjectPool<T> : ObjectPool where T : class
{
    private readonly Func<T> objectInitializer_;
    private readonly Queue<T> queue_ = new();
    private bool disposing_;

    /// <summary>Objects in use that may be reclaimed, the one marked earliest last. Null until there is a cap.</summary>
    private List<T>? free_;

    public ObjectPool(Func<T> objectInitializer)
    {
        objectInitializer_ = objectInitializer;
        collection = queue_;
    }

    public int FreeCount => free_?.Count ?? 0;

    public int MaxAmount { get; private set; } = int.MaxValue;

    public int QueueCount => queue_.Count;

    /// <summary>Returns a pooled or new object. A disposed pool reports the call and returns null.</summary>
    public T Get()
    {
        if (disposing_)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "Attempt to get object from disposed pool!");
            return null!;
        }

        if (queue_.TryDequeue(out var waiting))
            return waiting;
        if (free_ is null || free_.Count < MaxAmount)
            return objectInitializer_();

        var reclaimed = free_[^1];
        free_.RemoveAt(free_.Count - 1);
        free_.Insert(0, reclaimed);
        return reclaimed;
    }

    /// <summary>Takes an object back. One that is released twice will be handed out twice.</summary>
    public void Release(T? obj)
    {
        if (disposing_)
        {
            Exc.Report(
                ExcMap.RUNTIME_WARNING,
                $"Attempt to release {ExceptionArgs.TextOf(obj)} ({typeof(T).FullName}) to disposed pool {GetType().FullName}!");
            return;
        }

        if (obj is null)
            return;
        queue_.Enqueue(obj);
        free_?.Remove(obj);
    }

    /// <summary>Allows the pool to reclaim an object that is still in use. Needs <see cref="SetMaxAmount"/> first.</summary>
    public void MarkFree(T obj)
    {
        if (!free_!.Contains(obj))
            free_.Insert(0, obj);
    }

    public void MarkUsed(T obj) => free_!.Remove(obj);

    /// <summary>
    /// Sets the cap: once this many objects are marked free, they are reclaimed instead of creating new ones. A new cap clears all marks.
    /// </summary>
    public void SetMaxAmount(int maxAmount)
    {
        if (maxAmount == MaxAmount)
            return;
        MaxAmount = maxAmount;
        free_ = [];
    }

    /// <summary>Disposes the pooled objects and those marked free. Other objects in use stay untouched.</summary>
    public override void Dispose()
    {
        disposing_ = true;
        while (queue_.TryDequeue(out var waiting))
        {
            (waiting as IDisposable)?.Dispose();
            if (waiting is EngineObject engineObject)
                EngineObject.Destroy(engineObject);
        }

        foreach (var free in free_ ?? [])
            (free as IDisposable)?.Dispose();
        free_?.Clear();
    }
}

/// <summary>A pool of objects with a parameterless constructor.</summary>
public class AutoObjectPool<T>() : ObjectPool<T>(static () => new T()) where T : class, new();
