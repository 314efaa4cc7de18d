/*
 * Uploads ImGui's draw lists and draws them with OpenGL. The constructor records the vertex format
 * once; the public Draw sets the shared state and streams each list, and the private one draws a
 * single command with its own scissor, shader and texture. GuiPass.End calls it after
 * ImGui.Render.
 */
using System.Numerics;
using ImGuiNET;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>Draws the triangles of the developer GUI over the finished picture.</summary>
internal sealed unsafe class GuiPainter : GpuResource
{
    /// <summary>ImGui's texture id for <see cref="GlyphAtlas"/>; any other id means the font atlas of text fields.</summary>
    public const nint Glyphs = 1;

    private readonly ShaderProgram glyphs = new("gui", ShaderFeatures.Text);
    private readonly ShaderProgram letters = new("gui", ShaderFeatures.None);
    private readonly StreamBuffer<ImDrawVert> vertices = new();
    private readonly uint layout;
    private readonly uint indices;

    public GuiPainter()
    {
        var gl = Graphics.Gl;
        layout = gl.GenVertexArray();
        indices = gl.GenBuffer();
        gl.BindVertexArray(layout);
        // The vertex array remembers this binding, so binding the array in Draw is enough for
        // index uploads to reach this buffer.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        vertices.Bind();
        uint size = (uint)sizeof(ImDrawVert);
        // An ImDrawVert has 20 bytes: position at 0, texture coordinates at 8, and at 16 four
        // colour bytes, scaled to 0..1.
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        for (uint i = 0; i < 3; i++)
            gl.EnableVertexAttribArray(i);
    }

    public void Draw(ImDrawDataPtr data, Texture? fieldLetters)
    {
        if (data.TotalVtxCount == 0)
            return;
        var gl = Graphics.Gl;
        gl.BindVertexArray(layout);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        // Suits colours already multiplied by their alpha.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.Enable(EnableCap.ScissorTest);
        // Bottom is the height and top is 0, so y runs downwards as in ImGui.
        var toClip = Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, Graphics.Width, Graphics.Height, 0, -1, 1);
        for (int i = 0; i < data.CmdListsCount; i++)
        {
            var list = data.CmdListsRange[i];
            // Each list overwrites the same buffers, so its commands must be drawn before the next
            // upload.
            vertices.Fill(new ReadOnlySpan<ImDrawVert>((void*)list.VtxBuffer.Data, list.VtxBuffer.Size));
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(list.IdxBuffer.Size * sizeof(ushort)), (void*)list.IdxBuffer.Data, BufferUsageARB.StreamDraw);
            for (int j = 0; j < list.CmdBuffer.Size; j++)
                Draw(gl, list.CmdBuffer[j], toClip, fieldLetters);
        }

        gl.Disable(EnableCap.ScissorTest);
    }

    protected override void Release(GL gl)
    {
        glyphs.Dispose();
        letters.Dispose();
        vertices.Dispose();
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(indices);
    }

    private void Draw(GL gl, ImDrawCmdPtr command, in Matrix4x4 toClip, Texture? fieldLetters)
    {
        // ClipRect holds left, upper, right and lower edges from the top, but OpenGL counts from
        // the bottom. With a height of 600, (10, 20, 110, 70) gives left 10, lower 530, width 100,
        // height 50. An empty result must return early, as a negative size would wrap in the cast
        // to uint.
        var clip = command.ClipRect;
        int left = Math.Max(0, (int)clip.X);
        int lower = Math.Max(0, (int)(Graphics.Height - clip.W));
        int width = (int)clip.Z - left;
        int height = Graphics.Height - (int)clip.Y - lower;
        if (command.ElemCount == 0 || width <= 0 || height <= 0)
            return;
        gl.Scissor(left, lower, (uint)width, (uint)height);
        bool isGlyphs = command.TextureId == Glyphs;
        var program = isGlyphs ? glyphs : letters;
        program.Use();
        program.Set("toClip", toClip);
        TextureImage.Bind(isGlyphs ? GlyphAtlas.Texture : fieldLetters);
        // IdxOffset counts indices and is turned into bytes. VtxOffset is added to each index, so
        // 16-bit indices can serve lists of more than 65,536 vertices.
        gl.DrawElementsBaseVertex(PrimitiveType.Triangles, command.ElemCount, DrawElementsType.UnsignedShort,
            (void*)(command.IdxOffset * sizeof(ushort)), (int)command.VtxOffset);
    }
}
