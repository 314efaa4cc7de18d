using SkiaSharp;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Draws one picture of flat shapes. Y runs downwards.</summary>
internal sealed class Painter(SKCanvas canvas, Theme theme)
{
    /// <summary>Draws a picture and returns it as PNG data.</summary>
    public static byte[] Draw(Theme theme, int width, int height, Action<Painter> draw)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            draw(new Painter(canvas, theme));
        }

        using var file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    public void Plate(float x, float y, float width, float height, float radius, Color colour)
    {
        using var paint = Paint(colour);
        canvas.DrawRoundRect(SKRect.Create(x, y, width, height), radius, radius, paint);
    }

    public void Disc(float x, float y, float radius, Color colour) => Plate(x - radius, y - radius, 2 * radius, 2 * radius, radius, colour);

    public void Ring(float x, float y, float radius, Color colour)
    {
        using var paint = Paint(colour);
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, theme.Shapes.Line);
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws a panel like a hill on a map: the contour lines lie outside the rectangle, with paper between them.</summary>
    public void Sheet(float x, float y, float width, float height, float radius, Color fill, int lines)
    {
        for (int count = lines; count > 0; count--)
        {
            int reach = theme.Shapes.Reach(count);
            Grown(reach, theme.Colours.Lines[count - 1]);
            if (count > 1)
                Grown(reach - theme.Shapes.Line, theme.Colours.Paper);
        }

        Grown(0, fill);

        void Grown(float by, Color colour) => Plate(x - by, y - by, width + 2 * by, height + 2 * by, radius + by, colour);
    }

    /// <summary>Draws one segment of a bar.</summary>
    public void BarPlate(float x, float width, float height, float radius, TopAndEdge colours)
    {
        // From below the top's corners, or the edge would shine through there.
        Plate(x, radius, width, height - radius, radius, colours.Edge);
        Plate(x, 0, width, height * theme.Shapes.PlateTop, radius, colours.Top);
    }

    private static SKPaint Paint(Color colour) => new() { ColorF = new SKColorF(colour.R, colour.G, colour.B, colour.A), IsAntialias = true };
}
