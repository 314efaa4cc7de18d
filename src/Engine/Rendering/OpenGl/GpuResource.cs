using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>
/// The OpenGL objects of a texture, a mesh or a painter. Disposed with its owner, or else released after garbage collection. A new context
/// invalidates all of them, and their owners create new ones.
/// </summary>
internal abstract class GpuResource : IDisposable
{
    private static readonly ConcurrentQueue<GpuResource> Forgotten = new();
    private static (object? Context, int Count) live;

    private readonly object? context = Graphics.Context;
    private bool isGone;

    protected GpuResource() => live = (context, LiveCount + 1);

    ~GpuResource()
    {
        // What an ended context held went with it.
        if (IsUsable)
            Forgotten.Enqueue(this);
    }

    /// <summary>How many resources the current context holds.</summary>
    public static int LiveCount => Graphics.IsAvailable && live.Context == Graphics.Context ? live.Count : 0;

    /// <summary>False once the context that holds it has ended.</summary>
    public bool IsUsable => !isGone && Graphics.IsAvailable && context == Graphics.Context;

    /// <summary>
    /// Releases the resources that were garbage-collected undisposed. Call it regularly on the context's thread: the finaliser thread has no context.
    /// </summary>
    public static void ReleaseForgotten()
    {
        while (Forgotten.TryDequeue(out var copy))
            copy.Dispose();
    }

    public void Dispose()
    {
        if (IsUsable)
        {
            Release(Graphics.Gl);
            live = (context, live.Count - 1);
        }

        isGone = true;
        GC.SuppressFinalize(this);
    }

    protected abstract void Release(GL gl);
}
