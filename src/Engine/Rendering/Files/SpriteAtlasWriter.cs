/*
 * Collects named pictures, draws them onto one transparent sheet and returns the bytes of a sprite
 * file. Add only keeps the encoded pictures; Write decodes them, lets Pack choose the size and
 * places, and passes the rectangles and the sheet as PNG to SpriteFile. Pack tries growing sheets,
 * and TryPack lays out the rows for one size. Places keep the index of their picture throughout,
 * whatever order they are packed in.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>Packs pictures into one and writes the file of an atlas, or of a single sprite. Equal pictures give equal bytes.</summary>
public sealed class SpriteAtlasWriter
{
    // So that neighbours don't shine through where the atlas is drawn much smaller.
    private const int Gap = 4;

    private readonly List<(string Name, byte[] Picture, Vector2 Pivot, Vector4 Border)> sprites = [];

    /// <param name="picture">A PNG file.</param>
    /// <param name="border">Left, bottom, right, top, in pixels.</param>
    /// <param name="pivot">Null means the centre.</param>
    public void Add(string name, byte[] picture, Vector4 border = default, Vector2? pivot = null)
    {
        // Names are compared exactly, so "Tree" and "tree" can stand side by side.
        if (sprites.Exists(sprite => sprite.Name == name))
            throw new ArgumentException($"The atlas holds '{name}' already.", nameof(name));
        sprites.Add((name, picture, pivot ?? new Vector2(0.5f), border));
    }

    public byte[] Write()
    {
        // ToArray decodes each picture once. A lazy query would decode again on each pass, and the
        // disposal below would hit fresh bitmaps instead of the ones drawn.
        var pictures = sprites.Select(sprite => (sprite.Name, sprite.Pivot, sprite.Border, Bitmap: SKBitmap.Decode(sprite.Picture)
            ?? throw new InvalidDataException($"The picture of '{sprite.Name}' cannot be read."))).ToArray();
        try
        {
            var (places, width, height) = Pack([.. pictures.Select(picture => (picture.Bitmap.Width, picture.Bitmap.Height))]);
            using var sheet = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            sheet.Erase(SKColors.Transparent);
            using var canvas = new SKCanvas(sheet);
            var entries = new SpriteFile.Entry[pictures.Length];
            for (int i = 0; i < entries.Length; i++)
            {
                var (name, pivot, border, bitmap) = pictures[i];
                canvas.DrawBitmap(bitmap, places[i].X, places[i].Y, SKSamplingOptions.Default);
                // Drawing counts from the top, the file from the bottom. On a sheet 64 high, a
                // picture 20 high placed at 4 gets Y = 64 - 4 - 20 = 40.
                entries[i] = new SpriteFile.Entry(name, new Rect(places[i].X, height - places[i].Y - bitmap.Height, bitmap.Width, bitmap.Height), pivot, border);
            }

            using var encoded = sheet.Encode(SKEncodedImageFormat.Png, 100);
            return SpriteFile.Write(entries, encoded.AsSpan());
        }
        finally
        {
            foreach (var picture in pictures)
                picture.Bitmap.Dispose();
        }
    }

    /// <summary>Shelf packing: rows from the top, the tallest pictures first; the sheet grows until all fit.</summary>
    private static ((int X, int Y)[] Places, int Width, int Height) Pack((int Width, int Height)[] sizes)
    {
        // A single picture needs no gap, so the sheet has exactly its size.
        if (sizes.Length == 1)
            return ([(0, 0)], sizes[0].Width, sizes[0].Height);
        // The sort is stable: pictures of equal height keep the order they were added in, which
        // keeps the result repeatable.
        int[] order = [.. Enumerable.Range(0, sizes.Length).OrderByDescending(i => sizes[i].Height)];
        for (int side = 64; side <= ImageData.LargestSide; side *= 2)
        {
            // Trying the half height first gives 64 × 32, 64 × 64, 128 × 64 and so on, each twice
            // the area of the last.
            foreach (int height in new[] { side / 2, side })
            {
                if (TryPack(sizes, order, side, height) is { } places)
                    return (places, side, height);
            }
        }

        throw new InvalidOperationException($"{sizes.Length} pictures don't fit into an atlas of {ImageData.LargestSide} pixels a side. Make a second one.");
    }

    private static (int X, int Y)[]? TryPack((int Width, int Height)[] sizes, int[] order, int width, int height)
    {
        var places = new (int X, int Y)[sizes.Length];
        int x = Gap, y = Gap, row = 0;
        foreach (int i in order)
        {
            // Starts a new row below the tallest picture of this one. With width 64 and pictures
            // of 30 × 20, the second would end at 38 + 30 + 4 = 72, so it moves to (4, 28).
            if (x + sizes[i].Width + Gap > width)
                (x, y, row) = (Gap, y + row + Gap, 0);
            // The width is tested again because a picture may be too wide even for an empty row:
            // 56 fits into 64, 57 does not.
            if (x + sizes[i].Width + Gap > width || y + sizes[i].Height + Gap > height)
                return null;
            places[i] = (x, y);
            x += sizes[i].Width + Gap;
            row = Math.Max(row, sizes[i].Height);
        }

        return places;
    }
}
