using Silk.NET.OpenGL;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// The engine's own frame, so that a picture is the same in a window, offscreen and headless.
/// With several samples, drawing goes to a second buffer that is resolved into the first.
/// </summary>
internal sealed class FrameBuffer(GL gl, int samples) : IDisposable
{
    private readonly Attachments picture = new(gl, 1);
    private Attachments? sampled = samples > 1 ? new(gl, samples) : null;

    /// <summary>For each pixel; more than one smooths edges.</summary>
    public int Samples => sampled?.Samples ?? 1;

    public int Width { get; private set; }

    public int Height { get; private set; }

    public void Resize(int width, int height)
    {
        if (width == Width && height == Height)
            return;
        (Width, Height) = (width, height);
        picture.Allocate(width, height);
        sampled?.Allocate(width, height);
    }

    /// <summary>One sample from the next frame on. The last picture stays.</summary>
    public void StopMultisampling()
    {
        sampled?.Dispose();
        sampled = null;
    }

    public void Bind()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, (sampled ?? picture).Buffer);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    public void Resolve()
    {
        if (sampled != null)
            Copy(sampled.Buffer, picture.Buffer);
    }

    public void CopyToWindow() => Copy(picture.Buffer, 0);

    public unsafe void SavePng(string path)
    {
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
        picture.Dispose();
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

        public void Allocate(int width, int height)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, Buffer);
            Attach(color, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, width, height);
            Attach(depthAndStencil, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment, width, height);
            var status = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
            if (status != GLEnum.FramebufferComplete)
                throw new InvalidOperationException($"The graphics driver refuses a frame of {width} x {height} with {samples} samples: {status}");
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
