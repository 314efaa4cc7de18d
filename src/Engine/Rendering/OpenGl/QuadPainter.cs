/*
 * Gathers quads from many lists into one and draws them with as few calls as their batches allow.
 * Both Add methods copy into the shared list, one as the quads are and one moved by a matrix, and
 * nothing reaches the GPU until Flush. Flush uploads all vertices at once, draws batch by batch in
 * the order they were added, and empties the list for the next round. A fixed pattern of indices,
 * made once and enlarged on demand, turns four vertices into two triangles.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>Draws lists of quads. Consecutive lists share a draw call where texture, material and stencil agree.</summary>
internal sealed unsafe class QuadPainter : GpuResource
{
    private readonly ShaderPrograms programs;
    private readonly QuadList gathered = new();
    private readonly StreamBuffer<QuadVertex> vertices = new();
    private readonly uint layout;
    private readonly uint corners;
    /// <summary>
    /// How many quads the index buffer covers; it only grows.
    /// </summary>
    private int cornersFor;

    public QuadPainter(ShaderPrograms programs)
    {
        this.programs = programs;
        var gl = Graphics.Gl;
        layout = gl.GenVertexArray();
        corners = gl.GenBuffer();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, corners);
        // An attribute pointer remembers the array buffer that is bound when it is set, so the
        // stream has to be bound before the pointers below.
        vertices.Bind();
        uint size = (uint)sizeof(QuadVertex);
        // Each offset is the sum of the sizes before it: 12 bytes of position, 8 up to 20, two
        // groups of four bytes up to 28, then two floats. The fields of QuadVertex must keep this
        // layout.
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);
        gl.VertexAttribPointer(4, 2, VertexAttribPointerType.Float, false, size, (void*)28);
        for (uint i = 0; i < 5; i++)
            gl.EnableVertexAttribArray(i);
    }

    public void Add(QuadList list)
    {
        // Batches count in quads and vertices come in fours: a batch with FirstQuad 3 and
        // QuadCount 2 copies vertices 12 to 19.
        foreach (ref readonly var batch in list.Batches)
            list.Vertices.Slice(batch.FirstQuad * 4, batch.QuadCount * 4).CopyTo(gathered.Add(batch.QuadCount, batch.Texture, batch.Material, batch.Stencil));
    }

    /// <summary>Adds quads, transformed into the world on the CPU: cheaper than a draw call for each list.</summary>
    public void Add(QuadList list, in Matrix4x4 placement)
    {
        // The length of the first row is how far the matrix stretches the x axis, and it stands
        // for the scale as a whole: a row of (0, 2, 0) doubles the sharpness.
        float scale = new Vector3(placement.M11, placement.M12, placement.M13).Length();
        foreach (ref readonly var batch in list.Batches)
        {
            var source = list.Vertices.Slice(batch.FirstQuad * 4, batch.QuadCount * 4);
            var target = gathered.Add(batch.QuadCount, batch.Texture, batch.Material, batch.Stencil);
            for (int i = 0; i < source.Length; i++)
            {
                target[i] = source[i] with
                {
                    Position = Vector3.Transform(source[i].Position, placement),
                    Sharpness = source[i].Sharpness * scale,
                };
            }
        }
    }

    /// <summary>Draws what was added. Blending is on; the caller decides about depth.</summary>
    /// <param name="pixelsPerUnit">At depth 1, for the edges of letters.</param>
    public void Flush(in Matrix4x4 toClip, float pixelsPerUnit)
    {
        if (gathered.Batches.IsEmpty)
            return;
        var gl = Graphics.Gl;
        // The layout has to be bound before EnsureCorners, which uploads into whatever index
        // buffer the bound layout holds.
        gl.BindVertexArray(layout);
        vertices.Fill(gathered.Vertices);
        EnsureCorners(gathered.Vertices.Length / 4);
        gl.Disable(EnableCap.CullFace);
        foreach (ref readonly var batch in gathered.Batches)
        {
            var look = batch.Material.Look;
            bool cuts = batch.Stencil.Step != 0;
            var program = programs.Get(look.Shader.Source, look.Shader.Features | (cuts ? ShaderFeatures.Cut : 0));
            program.Use();
            program.Set("toClip", toClip);
            program.Set("pixelsPerUnit", pixelsPerUnit);
            program.Set("mainColor", look.Color);
            // A batch's own texture wins over that of its material.
            TextureImage.Bind(batch.Texture ?? look.Texture.Texture);
            Apply(gl, batch.Stencil);
            // The last argument is an offset in bytes: a batch that starts at quad 3 begins at 3 *
            // 6 * 4 = 72.
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.QuadCount * 6, DrawElementsType.UnsignedInt, (void*)(batch.FirstQuad * 6 * sizeof(uint)));
        }

        // Switches the stencil test off and colour writing back on, as a closed colour mask would
        // also hold back later draws and clears.
        Apply(gl, default);
        gathered.Clear();
    }

    protected override void Release(GL gl)
    {
        vertices.Dispose();
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(corners);
    }

    private static void Apply(GL gl, QuadStencil stencil)
    {
        if (stencil == default)
        {
            gl.Disable(EnableCap.StencilTest);
            gl.ColorMask(true, true, true, true);
            return;
        }

        gl.Enable(EnableCap.StencilTest);
        var comparison = stencil.Comparison switch
        {
            QuadStencil.Equal => StencilFunction.Equal,
            QuadStencil.Different => StencilFunction.Notequal,
            _ => StencilFunction.Always,
        };
        gl.StencilFunc(comparison, stencil.Reference, 0xff);
        // Only pixels that pass the comparison and the depth test take the step. Incr and Decr
        // stop at the ends of the range instead of wrapping around.
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, stencil.Step switch { 0 => StencilOp.Keep, > 0 => StencilOp.Incr, _ => StencilOp.Decr });
        // A batch with a step only marks the stencil and leaves no colour; one without a step
        // draws where the comparison holds.
        bool draws = stencil.Step == 0;
        gl.ColorMask(draws, draws, draws, draws);
    }

    private void EnsureCorners(int quads)
    {
        if (quads <= cornersFor)
            return;
        // Rounding up keeps uploads rare: 10 quads make room for 1024, and 1500 for 2048.
        cornersFor = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(quads, 1024));
        uint[] order = new uint[cornersFor * 6];
        for (uint i = 0; i < cornersFor; i++)
        {
            // The two triangles share the edge between vertices 1 and 2 and turn the same way;
            // quad 1 gives 4 5 6 and 6 5 7.
            ReadOnlySpan<uint> two = [i * 4, i * 4 + 1, i * 4 + 2, i * 4 + 2, i * 4 + 1, i * 4 + 3];
            two.CopyTo(order.AsSpan((int)i * 6));
        }

        Graphics.Gl.BufferData(BufferTargetARB.ElementArrayBuffer, (ReadOnlySpan<uint>)order, BufferUsageARB.StaticDraw);
    }
}
