using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>
/// The OpenGL side of a texture, a mesh or a part of the drawing. Goes with its owner; one that was forgotten
/// goes when the garbage collector finds it. A new context makes all of them useless, and their owners make new ones.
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

    /// <summary>How many the present context holds.</summary>
    public static int LiveCount => Graphics.IsAvailable && live.Context == Graphics.Context ? live.Count : 0;

    /// <summary>False once the context that holds it has ended.</summary>
    public bool IsUsable => !isGone && Graphics.IsAvailable && context == Graphics.Context;

    /// <summary>Call it now and then on the thread of the context: the garbage collector's own thread has none.</summary>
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
