using SkiaSharp;

namespace Quarn.Engine;

/// <summary>A decoded picture: premultiplied red, green, blue, alpha; the lowest row first.</summary>
internal sealed record ImageData(int Width, int Height, byte[] Pixels)
{
    public const int LargestSide = 8192;

    /// <summary>Decodes an image file. Null for a damaged one, and for sides that no graphics card takes. May run on any thread.</summary>
    public static unsafe ImageData? Decode(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || codec.Info.Width is < 1 or > LargestSide || codec.Info.Height is < 1 or > LargestSide)
            return null;

        // Without a colour space Skia changes no colour.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        byte[] pixels = new byte[info.BytesSize];
        fixed (byte* target = pixels)
        {
            if (codec.GetPixels(info, (nint)target) != SKCodecResult.Success)
                return null;
        }

        TurnOver(pixels, info.RowBytes);
        return new ImageData(info.Width, info.Height, pixels);
    }

    private static void TurnOver(byte[] pixels, int rowBytes)
    {
        Span<byte> spare = new byte[rowBytes];
        for (int low = 0, high = pixels.Length - rowBytes; low < high; low += rowBytes, high -= rowBytes)
        {
            var lower = pixels.AsSpan(low, rowBytes);
            var upper = pixels.AsSpan(high, rowBytes);
            lower.CopyTo(spare);
            upper.CopyTo(lower);
            spare.CopyTo(upper);
        }
    }
}
