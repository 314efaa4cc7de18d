/*
 * Draws a coloured band over a blue background and reads the saved PNG back, to check its size,
 * row order and colours. The host starts at 40 by 60 and is resized before the frames, so the
 * picture must follow the new 30 by 20.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Quarn.Engine.Tests.Hosting;

public class GraphicsDeviceTests
{
    [Fact]
    public void SavesTheFrameWithItsTopRowFirstAndInTheColoursThatWereDrawn()
    {
        string path = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.png");
        using var host = new HeadlessHost(new HostOptions
        {
            GameAssemblies = [],
            Width = 40,
            Height = 60,
            Background = new Color(0, 0, 1),
            Draw = true,
        });
        FrameLoop.Add(FrameStage.Draw, () =>
        {
            if (!Graphics.IsDrawing)
                return;
            var gl = Graphics.Gl;
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(0, 15, 30, 5); // OpenGL counts from below: this is the top quarter
            gl.ClearColor(1, 0.5f, 0, 0);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        });
        try
        {
            host.Input.Resize(30, 20);
            host.Step(3);
            host.SaveScreenshot(path);

            using var picture = SKBitmap.Decode(path);
            Assert.Equal((30, 20), (picture.Width, picture.Height));
            // The band fills rows 0 to 4, so this is its last pixel, and row 5 is background
            // again. 0.5 becomes 128, and the pixel is opaque although the band was cleared with
            // alpha 0.
            Assert.Equal(new SKColor(255, 128, 0), picture.GetPixel(29, 4));
            Assert.Equal(new SKColor(0, 0, 255), picture.GetPixel(0, 5));
        }
        finally
        {
            File.Delete(path);
        }
    }
}
