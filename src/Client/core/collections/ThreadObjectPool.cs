using System.Collections.Concurrent;

public abstract class ThreadObjectPool;

/// <summary>A thread-safe object pool. Once disposed, it creates new objects and drops released ones.</summary>
public sealed class ThreadObjectPool<T> : ThreadObjectPool, IDisposable where T : new()
{
    private ConcurrentQueue<T>? pool_ = new();

    public bool Disposed => pool_ is null;

    public T Get() => pool_ is { } pool && pool.TryDequeue(out var waiting) ? waiting : new T();

    public void Release(T data) => pool_?.Enqueue(data);

    public void Dispose()
    {
        while (pool_ is { } pool && pool.TryDequeue(out var waiting))
            (waiting as IDisposable)?.Dispose();
        pool_ = null;
    }
}
