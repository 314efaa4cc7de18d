using SkiaSharp;
using Svg.Skia;

namespace Quarn.ContentBuilder.Icons;

/// <summary>Rasterizes SVG files.</summary>
internal static class SvgPicture
{
    /// <summary>Renders the file as a square PNG, in whose middle a wide or tall picture keeps its proportions. Reports a problem and returns null if it cannot be drawn.</summary>
    public static byte[]? Draw(Sources sources, string file, int size)
    {
        if (sources.Bytes(file) is not { } content)
            return null;
        using var svg = new SKSvg();
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        try
        {
            if (svg.Load(new MemoryStream(content)) is { CullRect: { Width: > 0, Height: > 0 } area } picture)
            {
                using var canvas = new SKCanvas(bitmap);
                canvas.Translate(size / 2f, size / 2f);
                canvas.Scale(size / MathF.Max(area.Width, area.Height));
                canvas.Translate(-area.MidX, -area.MidY);
                canvas.ClipRect(area);
                canvas.DrawPicture(picture);
            }
        }
        catch (System.Xml.XmlException error)
        {
            sources.Problems.Add(file, error.LineNumber, $"{error.Message} Mend the file, or save it again from a drawing program.");
            return null;
        }

        if (!bitmap.GetPixelSpan().ContainsAnyExcept((byte)0))
        {
            sources.Problems.Add(file, 0, "There is nothing to see in it. Draw inside its viewBox, and turn texts into shapes.");
            return null;
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
