using Silk.NET.OpenGL;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// Where a frame is drawn. With multisampling that is a buffer which is resolved into a plain one, and the window gets a copy.
/// Without it the plain buffer is used only if pictures are to be saved; otherwise drawing goes straight into the window.
/// </summary>
/// <param name="keepsPicture">Whether <see cref="SavePng"/> is needed: a window's own buffer cannot be read back once it was shown.</param>
internal sealed class FrameBuffer(GL gl, int samples, bool keepsPicture) : IDisposable
{
    private const uint WindowBuffer = 0;

    private Attachments? picture = samples > 1 || keepsPicture ? new(gl, 1) : null;
    private Attachments? sampled = samples > 1 ? new(gl, samples) : null;

    /// <summary>The samples per pixel; more than one means multisampling, which smooths edges.</summary>
    public int Samples => sampled?.Samples ?? 1;

    public int Width { get; private set; }

    public int Height { get; private set; }

    public void Resize(int width, int height)
    {
        if (width == Width && height == Height)
            return;
        (Width, Height) = (width, height);
        if (sampled?.TryAllocate(width, height) == false)
            StopMultisampling();
        if (picture?.TryAllocate(width, height) == false)
            throw GraphicsException.RefusedByDriver($"a framebuffer of {width} x {height}", gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer).ToString());
    }

    /// <summary>Turns multisampling off from the next frame on. A kept picture stays.</summary>
    public void StopMultisampling()
    {
        sampled?.Dispose();
        sampled = null;
        if (keepsPicture)
            return;
        picture?.Dispose();
        picture = null;
    }

    public void Bind()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, (sampled ?? picture)?.Buffer ?? WindowBuffer);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void Resolve()
    {
        if (sampled != null && picture != null)
            Copy(sampled.Buffer, picture.Buffer);
    }

    public void CopyToWindow()
    {
        if (picture != null)
            Copy(picture.Buffer, WindowBuffer);
    }

    public unsafe void SavePng(string path)
    {
        if (!keepsPicture || picture == null)
            throw new InvalidOperationException("This host keeps no picture: set Draw in its options.");
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        int rowBytes = Width * 4;
        byte[] pixels = new byte[rowBytes * Height];
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture.Buffer);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (byte* target = pixels)
            gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, target);

        // OpenGL counts rows from the bottom, pictures from the top.
        var rows = bitmap.GetPixelSpan();
        for (int y = 0; y < Height; y++)
            pixels.AsSpan((Height - 1 - y) * rowBytes, rowBytes).CopyTo(rows[(y * rowBytes)..]);

        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        encoded.SaveTo(file);
    }

    public void Dispose()
    {
        picture?.Dispose();
        sampled?.Dispose();
    }

    private void Copy(uint from, uint to)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.Disable(EnableCap.ScissorTest);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    private sealed class Attachments(GL gl, int samples) : IDisposable
    {
        private readonly uint color = gl.GenRenderbuffer();
        private readonly uint depthAndStencil = gl.GenRenderbuffer();

        public uint Buffer { get; } = gl.GenFramebuffer();

        public int Samples => samples;

        public bool TryAllocate(int width, int height)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, Buffer);
            Attach(color, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, width, height);
            Attach(depthAndStencil, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment, width, height);
            return gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete;
        }

        public void Dispose()
        {
            gl.DeleteFramebuffer(Buffer);
            gl.DeleteRenderbuffer(color);
            gl.DeleteRenderbuffer(depthAndStencil);
        }

        private void Attach(uint buffer, InternalFormat format, FramebufferAttachment place, int width, int height)
        {
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            if (samples > 1)
                gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)width, (uint)height);
            else
                gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        }
    }
}
