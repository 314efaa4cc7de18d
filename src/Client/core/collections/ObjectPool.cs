using System.Collections;

namespace Zeltrove;

/// <summary>Base of the pools that belong to one thread.</summary>
public abstract class ObjectPool : IDisposable
{
    protected ICollection collection = Array.Empty<object>();

    public abstract void Dispose();

    public override string ToString() => $"ObjectPool {collection.GetType().Name}: {collection.Count}";
}

/// <summary>
/// Hands out returned objects again, oldest first. With a cap, objects marked free are taken back from whoever holds
/// them instead of making new ones.
/// </summary>
public class ObjectPool<T> : ObjectPool where T : class
{
    private readonly Func<T> objectInitializer_;
    private readonly Queue<T> queue_ = new();
    private bool disposing_;

    /// <summary>Handed out, but may be reused; the longest marked last. Exists once there is a cap.</summary>
    private List<T>? free_;

    public ObjectPool(Func<T> objectInitializer)
    {
        objectInitializer_ = objectInitializer;
        collection = queue_;
    }

    public int FreeCount => free_?.Count ?? 0;

    public int MaxAmount { get; private set; } = int.MaxValue;

    public int QueueCount => queue_.Count;

    /// <summary>An object for use. A disposed pool reports the call and has none.</summary>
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

    /// <summary>Allows to reuse an object that is still out. Needs a cap.</summary>
    public void MarkFree(T obj)
    {
        if (!free_!.Contains(obj))
            free_.Insert(0, obj);
    }

    public void MarkUsed(T obj) => free_!.Remove(obj);

    /// <summary>From this many free objects on, they are reused instead of making new ones. Forgets all marks.</summary>
    public void SetMaxAmount(int maxAmount)
    {
        if (maxAmount == MaxAmount)
            return;
        MaxAmount = maxAmount;
        free_ = [];
    }

    /// <summary>Ends the waiting objects and those marked free. Others that are out stay untouched.</summary>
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

/// <summary>A pool of objects that need no arguments.</summary>
public class AutoObjectPool<T>() : ObjectPool<T>(static () => new T()) where T : class, new();
