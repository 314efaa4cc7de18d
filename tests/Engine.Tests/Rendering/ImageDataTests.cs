/*
 * Checks how ImageData turns PNG bytes into pixels, and that it answers null for bytes it cannot
 * use. Both tests make their input with Skia through Png.
 */
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

public class ImageDataTests
{
    [Fact]
    public void RowsCountFromBelowAndColoursArePremultiplied()
    {
        // Unpremultiplied, so that the green keeps its 255 beside an alpha of 51. The decoder then
        // has to make it 255 * 51 / 255 = 51.
        using var bitmap = new SKBitmap(new SKImageInfo(1, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bitmap.SetPixel(0, 0, new SKColor(255, 0, 0));
        bitmap.SetPixel(0, 1, new SKColor(0, 255, 0, 51));
        var image = ImageData.Decode(Png(bitmap))!;
        Assert.Equal([0, 51, 0, 51, 255, 0, 0, 255], image.Pixels);
    }

    [Fact]
    public void DamagedFilesGiveNone()
    {
        using var bitmap = new SKBitmap(64, 64);
        byte[] file = Png(bitmap);
        // The PNG signature and header take 33 bytes, so 40 leave the size readable but the pixels
        // missing.
        Assert.Null(ImageData.Decode(file.AsSpan(0, 40)));
        Assert.Null(ImageData.Decode("no picture"u8));
        Assert.Null(ImageData.Decode([]));

        // A header that promises 60,000 pixels a side must not take memory.
        file[18] = 0xea;
        Assert.Null(ImageData.Decode(file));
    }

    private static byte[] Png(SKBitmap bitmap) => bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
}
