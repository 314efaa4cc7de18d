namespace Quarn.Engine;

/// <summary>A pool of temporary lists for use inside one call, so that walking a hierarchy allocates nothing.</summary>
internal static class ListPool<T>
{
    [ThreadStatic] private static Stack<List<T>>? free;

    public static Lease Take(out List<T> list)
    {
        free ??= new Stack<List<T>>();
        list = free.Count > 0 ? free.Pop() : [];
        return new Lease(list);
    }

    public readonly struct Lease(List<T> list) : IDisposable
    {
        public void Dispose()
        {
            list.Clear();
            free!.Push(list);
        }
    }
}
