/*
 * Owns a square depth texture and a framebuffer that has only this texture attached. Begin makes
 * it the render target and clears it; the caller then draws the casters, and has to bind its own
 * target and viewport again afterwards. BindTexture offers the result to shaders on texture unit
 * 1, where ShaderProgram points "shadowMap".
 */
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>The shadow map: a depth texture rendered from the light's point of view.</summary>
internal sealed unsafe class ShadowMap : GpuResource
{
    private readonly uint depths;
    private readonly uint frame;

    public ShadowMap()
    {
        var gl = Graphics.Gl;
        depths = gl.GenTexture();
        frame = gl.GenFramebuffer();
        gl.BindTexture(TextureTarget.Texture2D, depths);
        // The null pointer reserves the storage without filling it; Begin clears it before use.
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)Side, (uint)Side, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        // A lookup now returns the outcome of a comparison instead of a depth: 1 where the given
        // depth is at most the stored one. Linear filtering can then blend the outcomes of
        // neighbouring texels, which softens the edge.
        Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
        Set(TextureParameterName.TextureCompareFunc, GLEnum.Lequal);

        // Beyond the map everything is lit.
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToBorder);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToBorder);
        // Depth 1 is the farthest there is, so a comparison by Lequal passes at the border for
        // depths up to 1.
        float* farthest = stackalloc float[] { 1, 1, 1, 1 };
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, farthest);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, depths, 0);
        // There is no colour attachment, and OpenGL 3.3 takes a framebuffer for incomplete if it
        // is told to draw to or read from a missing one.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        Graphics.BindFrame();
    }

    /// <summary>In texels.</summary>
    public int Side { get; } = Graphics.IsSoftwareRendered ? 1024 : 2048;

    /// <summary>Binds the map as the render target and clears it.</summary>
    public void Begin()
    {
        var gl = Graphics.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)Side, (uint)Side);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void BindTexture()
    {
        var gl = Graphics.Gl;
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2D, depths);
        // Back to unit 0, or the next texture bound for a picture would replace the shadow map on
        // unit 1.
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    protected override void Release(GL gl)
    {
        gl.DeleteFramebuffer(frame);
        gl.DeleteTexture(depths);
    }

    private static void Set(TextureParameterName parameter, GLEnum value) =>
        Graphics.Gl.TexParameter(TextureTarget.Texture2D, parameter, (int)value);
}
