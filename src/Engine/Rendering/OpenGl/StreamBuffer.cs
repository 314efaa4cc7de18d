using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>A vertex buffer that is filled anew for each use.</summary>
internal sealed class StreamBuffer<T> : GpuResource where T : unmanaged
{
    private readonly uint buffer = Graphics.Gl.GenBuffer();
    private int capacity;

    public void Bind() => Graphics.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);

    public unsafe void Fill(ReadOnlySpan<T> items)
    {
        var gl = Graphics.Gl;
        Bind();
        capacity = Math.Max(capacity, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Math.Max(items.Length, 256)));

        // New storage each time: the driver may still read the old one.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(capacity * Unsafe.SizeOf<T>()), null, BufferUsageARB.StreamDraw);
        fixed (T* first = items)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)(items.Length * Unsafe.SizeOf<T>()), first);
    }

    protected override void Release(GL gl) => gl.DeleteBuffer(buffer);
}
