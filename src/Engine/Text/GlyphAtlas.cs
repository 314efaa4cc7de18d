using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// The pictures of all glyphs ever drawn, in one texture, so that texts of any font and size share a draw call. Pictures are only added, from any
/// thread, and serve all hosts.
/// </summary>
internal static class GlyphAtlas
{
    public const int Size = 2048;

    private static readonly Lock Drawing = new();
    private static readonly byte[] AllPixels = new byte[Size * Size];
    private static readonly Shelf Free = new();

    private static Texture? texture;
    private static int changedFrom = Size, changedTo;

    /// <summary>The atlas texture, with all glyphs rendered so far. Belongs to the running host; main thread only.</summary>
    public static Texture Texture
    {
        get
        {
            texture ??= new Texture(Size, Size, bytesPerPixel: 1, pixels: AllPixels) { Name = "Glyphs" };
            lock (Drawing)
            {
                // The texture shares the array, so this only tells it which rows to send.
                if (changedFrom < changedTo)
                    texture.Write(0, changedFrom, Size, changedTo - changedFrom, AllPixels.AsSpan(changedFrom * Size));
                (changedFrom, changedTo) = (Size, 0);
            }

            return texture;
        }
    }

    /// <summary>Returns the glyph's picture, rendering it into the atlas at the first call.</summary>
    public static GlyphPicture Draw(Glyph glyph)
    {
        if (glyph.Picture is { } drawn)
            return drawn;
        lock (Drawing)
        {
            // Another thread may have been faster.
            if (glyph.Picture is { } other)
                return other;
            using var outline = glyph.Outline();
            return glyph.Picture = outline is null || outline.IsEmpty ? GlyphPicture.None : Draw(outline);
        }
    }

    private static GlyphPicture Draw(SKPath outline)
    {
        using var single = outline.Simplify() ?? new SKPath(outline);
        const float scale = DistanceField.Em / FontFace.MeasuringSize;
        single.Transform(SKMatrix.CreateScale(scale, scale));

        // One texel more than the field reaches, so that neighbours don't show at the edges.
        const int margin = DistanceField.Range + 1;
        var bounds = single.Bounds;
        int left = (int)MathF.Floor(bounds.Left) - margin;
        int top = (int)MathF.Floor(bounds.Top) - margin;
        int width = (int)MathF.Ceiling(bounds.Right) + margin - left;
        int height = (int)MathF.Ceiling(bounds.Bottom) + margin - top;
        if (!Free.Take(width, height, out int x, out int y))
        {
            EngineConsole.Warn("The atlas of glyphs is full; further characters stay invisible.");
            return GlyphPicture.None;
        }

        DistanceField.Draw(single, left, top, width, height, AllPixels.AsSpan(y * Size + x), Size);
        (changedFrom, changedTo) = (Math.Min(changedFrom, y), Math.Max(changedTo, y + height));
        return new GlyphPicture(
            new Rect((float)left / DistanceField.Em, -(float)(top + height) / DistanceField.Em, (float)width / DistanceField.Em, (float)height / DistanceField.Em),
            new Rect((float)x / Size, (float)y / Size, (float)width / Size, (float)height / Size));
    }

    [ResetsStatics]
    private static void Reset() => texture = null;

    /// <summary>A shelf packer: rows of pictures, each as high as its highest one.</summary>
    private sealed class Shelf
    {
        private int x, y, height;

        public bool Take(int pictureWidth, int pictureHeight, out int left, out int bottom)
        {
            if (x + pictureWidth > Size)
                (x, y, height) = (0, y + height, 0);
            (left, bottom) = (x, y);
            if (y + pictureHeight > Size)
                return false;
            x += pictureWidth;
            height = Math.Max(height, pictureHeight);
            return true;
        }
    }
}
