using SkiaSharp;
using Svg.Skia;

namespace Quarn.ContentBuilder.Icons;

/// <summary>Rasterizes SVG files.</summary>
internal static class SvgPicture
{
    /// <summary>Renders the file as a square PNG. Reports a problem and returns null if it cannot be drawn.</summary>
    public static byte[]? Draw(Sources sources, string file, int size)
    {
        if (sources.Bytes(file) is not { } content)
            return null;
        using var svg = new SKSvg();
        try
        {
            if (svg.Load(new MemoryStream(content)) is not { CullRect: { Width: > 0, Height: > 0 } area } picture)
            {
                sources.Problems.Add(file, 0, "There is nothing to see in it.");
                return null;
            }

            using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
            using (var canvas = new SKCanvas(bitmap))
            {
                canvas.Clear(SKColors.Transparent);
                canvas.Scale(size / area.Width, size / area.Height);
                canvas.Translate(-area.Left, -area.Top);
                canvas.DrawPicture(picture);
            }

            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            return png.ToArray();
        }
        catch (System.Xml.XmlException error)
        {
            sources.Problems.Add(file, error.LineNumber, $"{error.Message} Mend the file, or save it again from a drawing program.");
            return null;
        }
    }
}
