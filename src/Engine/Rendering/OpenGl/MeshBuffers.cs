using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>The vertex and index buffers of a mesh on the GPU, for instanced drawing.</summary>
internal sealed unsafe class MeshBuffers : GpuResource
{
    private const uint FirstInstanceAttribute = 4;

    private readonly uint layout;
    private readonly uint vertices;
    private readonly uint corners;
    private int cornerCount;
    private int version;

    private MeshBuffers()
    {
        var gl = Graphics.Gl;
        layout = gl.GenVertexArray();
        vertices = gl.GenBuffer();
        corners = gl.GenBuffer();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, corners);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        uint size = (uint)sizeof(MeshVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)20);
        for (uint i = 0; i < FirstInstanceAttribute + 4; i++)
            gl.EnableVertexAttribArray(i);
        for (uint i = 0; i < 4; i++)
            gl.VertexAttribDivisor(FirstInstanceAttribute + i, 1);
    }

    /// <summary>Whether the mesh is flat-shaded, which the shader has to know; see <see cref="MeshPacking"/>.</summary>
    public bool IsFlat { get; private set; }

    /// <summary>The mesh's buffers, uploaded again if it has changed.</summary>
    public static MeshBuffers Of(Mesh mesh)
    {
        if (mesh.Buffers is not { IsUsable: true })
        {
            mesh.Buffers?.Dispose();
            mesh.Buffers = new MeshBuffers();
        }

        if (mesh.Buffers.version != mesh.Version)
            mesh.Buffers.Upload(mesh);
        return mesh.Buffers;
    }

    /// <summary>Draws as many instances as asked for, from a place in the stream of instances.</summary>
    public void Draw(StreamBuffer<Instance> instances, int first, int count)
    {
        var gl = Graphics.Gl;
        gl.BindVertexArray(layout);
        instances.Bind();
        for (uint i = 0; i < 4; i++)
        {
            nint offset = first * sizeof(Instance) + (nint)i * 16;
            gl.VertexAttribPointer(FirstInstanceAttribute + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Instance), (void*)offset);
        }

        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)cornerCount, DrawElementsType.UnsignedInt, null, (uint)count);
    }

    protected override void Release(GL gl)
    {
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(vertices);
        gl.DeleteBuffer(corners);
    }

    private void Upload(Mesh mesh)
    {
        var packing = MeshPacking.Pack(mesh);
        var gl = Graphics.Gl;
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BufferData(BufferTargetARB.ArrayBuffer, packing.Vertices, BufferUsageARB.StaticDraw);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, packing.Corners, BufferUsageARB.StaticDraw);
        cornerCount = packing.Corners.Length;
        IsFlat = packing.IsFlat;
        version = mesh.Version;
    }
}

/// <summary>The per-instance data of an instanced draw call: transform and colour. The rows are those of a matrix for <c>row · (point, 1)</c>.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct Instance(Vector4 X, Vector4 Y, Vector4 Z, Vector4 Color)
{
    public static Instance At(in Matrix4x4 placement, Vector4 color) => new(
        new Vector4(placement.M11, placement.M21, placement.M31, placement.M41),
        new Vector4(placement.M12, placement.M22, placement.M32, placement.M42),
        new Vector4(placement.M13, placement.M23, placement.M33, placement.M43), color);
}
