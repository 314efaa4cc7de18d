/*
 * Draws the buttons, sheets, switches and marks of the interface when an instance is made, and
 * offers each as a sprite on one shared texture. The constructor opens a canvas on a bitmap; Add
 * finds a free place there, moves the origin to it and runs the drawing method, which therefore
 * counts from the shape's own upper left corner. The sprites refer to the texture before it has
 * its picture, which is loaded once the last shape is drawn. The larger shapes are built from
 * Plate and Circle, painted from back to front so that later layers cover earlier ones.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Game.Gallery;

/// <summary>
/// The shapes of the interface, drawn into one texture so that neighbours go out in one call.
/// Every sheet of paper lies on the table with its contour lines around it.
/// </summary>
internal sealed class InterfaceArt
{
    public static readonly Color32 Paper = Hex(0xF7F4FF);
    public static readonly Color32 Violet = Hex(0x8273C8);
    public static readonly Color32 DeepViolet = Hex(0x5A4AA8);
    public static readonly Color32 Lilac = Hex(0xCFC5EC);
    public static readonly Color32 Blue = Hex(0x2450D8);
    public static readonly Color32 Sky = Hex(0xBFD0FF);
    public static readonly Color32 Gold = Hex(0xFFC93C);
    public static readonly Color32 Night = Hex(0x33245C);
    public static readonly Color32 Lime = Hex(0xC8E01E);

    private const int Side = 1024;
    /// <summary>
    /// Clear pixels around each shape, so that smooth sampling at a sprite's rim does not pick up
    /// its neighbour.
    /// </summary>
    private const int Gap = 4;
    private const float Line = 4;
    private const float LineGap = 8;

    private static readonly Color32 white = Hex(0xFFFFFF);
    private static readonly Color32 goldEdge = Hex(0xB57A00);
    private static readonly Color32 red = Hex(0xF0503C);
    /// <summary>
    /// From the innermost line outwards. Static fields are set in the order of the text, so this
    /// has to stay below Violet and Lilac. DrawSheet takes its rings from here, which limits a ring
    /// count to three.
    /// </summary>
    private static readonly Color32[] lines = [Palette.Ink, Violet, Lilac];

    private readonly Texture texture = new(Side, Side) { Name = "Interface shapes" };
    /// <summary>
    /// Open only while the constructor runs: the using block there disposes it, so no drawing
    /// method can be called later.
    /// </summary>
    private readonly SKCanvas canvas;
    private int nextX = Gap;
    private int nextY = Gap;
    private int rowHeight;

    public InterfaceArt()
    {
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (canvas = new SKCanvas(bitmap))
        {
            // The border keeps the rounded corners unstretched: 66 + 66 leaves 4 of 136 pixels to
            // stretch across, and 76 + 66 leaves 4 of 146 upright. One side needs 10 more because
            // the button's edge reaches 10 below its top.
            Button = Add(136, 146, new(66, 76, 66, 66), () => DrawButton(white, Blue, ringCount: 3, sink: 0));
            MainButton = Add(136, 146, new(66, 76, 66, 66), () => DrawButton(Gold, red, ringCount: 3, sink: 0));
            // A pressed button keeps the size and border of the raised one, so the two can be
            // exchanged without moving anything.
            PressedButton = Add(136, 146, new(66, 76, 66, 66), () => DrawButton(white, Blue, ringCount: 1, sink: 8));
            PressedMainButton = Add(136, 146, new(66, 76, 66, 66), () => DrawButton(Gold, red, ringCount: 1, sink: 8));
            DisabledButton = Add(136, 146, new(66, 76, 66, 66), () => DrawButton(Lilac, Palette.GroundEdge, ringCount: 0, sink: 0));
            // The outermost line has a corner radius of 36 + 28 = 64, which fits into the border
            // of 66. A larger radius or another ring needs a wider border and a larger place.
            Sheet = Add(136, 136, new(66), () => DrawSheet(new SKRect(28, 28, 108, 108), 36, Paper, 3));
            Card = Add(76, 76, new(36), () => DrawSheet(new SKRect(4, 4, 72, 72), 30, Paper, 1));
            DarkCard = Add(76, 76, new(36), () => DrawSheet(new SKRect(4, 4, 72, 72), 30, Night, 1));
            SwitchOff = Add(156, 84, default, () => DrawSwitch(Lilac, 4, Violet));
            // The knob moves by 72, from 4 to 76, which leaves 6 pixels between it and the end of
            // the bed on either side.
            SwitchOn = Add(156, 84, default, () => DrawSwitch(Blue, 76, Hex(0x16329A)));
            EmptyPlates = Add(400, 44, default, () => DrawPlates(isFull: false));
            Plates = Add(400, 44, default, () => DrawPlates(isFull: true));
            Ring = Add(252, 252, default, DrawRing);
            Knob = Add(104, 112, default, DrawKnob);
            Moss = Add(96, 96, default, () => DrawNested(36, 0.14f, Palette.Moss, 44, 31, 20, 10));
            Ember = Add(96, 96, default, () => DrawNested(4, 0, Palette.Ember, 43, 31, 20, 10));
            Coin = Add(96, 96, default, () => DrawNested(60, 0, new PlateColors(Gold, goldEdge), 41, 34, 19, 10));
            Base = Add(96, 96, default, DrawBase);
            Cross = Add(96, 96, default, DrawCross);
            Arrow = Add(48, 32, default, DrawArrow);
            // A circle 36 wide with borders of 17 leaves 2 pixels in the middle to stretch, so the
            // ends stay round at greater lengths.
            Bar = Add(36, 36, new(17), () => Circle(18, 18, 18, white));
            Disc = Add(96, 96, default, () => Circle(48, 48, 47, white));
        }

        using SKData file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        // Fills the texture that the sprites already point to. Their places were reckoned for a
        // picture of exactly Side by Side pixels.
        texture.LoadImage(file.AsSpan());
    }

    public Sprite Sheet { get; }

    public Sprite Card { get; }

    public Sprite DarkCard { get; }

    public Sprite Button { get; }

    public Sprite MainButton { get; }

    public Sprite PressedButton { get; }

    public Sprite PressedMainButton { get; }

    public Sprite DisabledButton { get; }

    public Sprite SwitchOff { get; }

    public Sprite SwitchOn { get; }

    public Sprite EmptyPlates { get; }

    public Sprite Plates { get; }

    public Sprite Ring { get; }

    public Sprite Knob { get; }

    public Sprite Moss { get; }

    public Sprite Ember { get; }

    public Sprite Coin { get; }

    public Sprite Base { get; }

    public Sprite Cross { get; }

    public Sprite Arrow { get; }

    /// <summary>White with round ends, to be tinted.</summary>
    public Sprite Bar { get; }

    public Sprite Disc { get; }

    /// <summary>
    /// Takes 0xRRGGBB; each cast keeps the lowest eight bits, so 0x5A4AA8 becomes 0x5A, 0x4A and
    /// 0xA8.
    /// </summary>
    private static Color32 Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    /// <summary>
    /// A stroke of 0 fills the shape; anything above draws its outline in that width, half of it on
    /// each side of the path. The caller disposes the paint.
    /// </summary>
    private static SKPaint Paint(Color32 color, float stroke = 0) => new()
    {
        Color = new SKColor(color.R, color.G, color.B, color.A),
        IsAntialias = true,
        Style = stroke > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill,
        StrokeWidth = stroke,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeCap = SKStrokeCap.Round,
    };

    private static SKRect Grown(SKRect rect, float by) => new(rect.Left - by, rect.Top - by, rect.Right + by, rect.Bottom + by);

    /// <summary>Shapes stand in rows, in the order in which they are drawn.</summary>
    private Sprite Add(int width, int height, Vector4 border, Action draw)
    {
        // A shape that would not fit with its gap starts a new row below the tallest of the
        // present one. The first switch would end at 1004 + 156 + 4 = 1164, so it goes to x = 4
        // and y = 4 + 146 + 4 = 154.
        if (nextX + width + Gap > Side)
            (nextX, nextY, rowHeight) = (Gap, nextY + rowHeight + Gap, 0);
        canvas.Save();
        canvas.Translate(nextX, nextY);
        draw();
        canvas.Restore();
        // The canvas counts y downwards from the top, the sprite's place upwards from the bottom.
        // The first button, 146 high at y = 4, gets 1024 - 4 - 146 = 874.
        var place = new Rect(nextX, Side - nextY - height, width, height);
        nextX += width + Gap;
        rowHeight = Math.Max(rowHeight, height);
        return new Sprite(texture, place, new Vector2(0.5f), border);
    }

    private void Plate(SKRect rect, float radius, Color32 color)
    {
        using SKPaint paint = Paint(color);
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    private void Circle(float x, float y, float radius, Color32 color, float stroke = 0)
    {
        using SKPaint paint = Paint(color, stroke);
        canvas.DrawCircle(x, y, radius, paint);
    }

    private void DrawSheet(SKRect rect, float radius, Color32 fill, int ringCount)
    {
        // The widest ring comes first, because each is a full plate that the next ones cover. With
        // three rings they reach 28, 16 and 4 pixels beyond the sheet, so the caller has to leave
        // that much room around the rectangle.
        for (int i = ringCount - 1; i >= 0; i--)
        {
            float outer = (i + 1) * Line + i * LineGap;
            // The radius grows with the rectangle, which keeps the curves at the corners parallel.
            Plate(Grown(rect, outer), radius + outer, lines[i]);
            // Paper over all but the outer 4 pixels leaves just a line. The innermost ring needs
            // none, as the sheet itself covers its middle.
            if (i > 0)
                Plate(Grown(rect, outer - Line), radius + outer - Line, Paper);
        }

        Plate(rect, radius, fill);
    }

    /// <param name="sink">How deep the top is pressed towards the edge that shows below it.</param>
    private void DrawButton(Color32 top, Color32 edge, int ringCount, float sink)
    {
        // The lower end stays at 118 while the upper one sinks with the top. Raised, the top ends
        // at 108 and shows 10 pixels of edge; with a sink of 8 it ends at 116 and shows 2.
        DrawSheet(new SKRect(28, 28 + sink, 108, 118), 36, edge, ringCount);
        Plate(new SKRect(28, 28 + sink, 108, 108 + sink), 36, top);
    }

    private void DrawSwitch(Color32 bed, float knob, Color32 shade)
    {
        DrawSheet(new SKRect(4, 4, 152, 80), 38, bed, 1);
        Plate(new SKRect(knob + 6, 12, knob + 70, 76), 32, shade);
        Plate(new SKRect(knob + 6, 8, knob + 70, 68), 30, white);
    }

    private void DrawPlates(bool isFull)
    {
        for (int i = 0; i < 10; i++)
        {
            // Ten plates of 33.7 with gaps of 7 fill the width exactly: the last one ends at 9 *
            // 40.7 + 33.7 = 400.
            float x = i * 40.7f;
            if (!isFull)
            {
                Plate(new SKRect(x, 18, x + 33.7f, 44), 6, Lilac);
                continue;
            }

            Plate(new SKRect(x, 0, x + 33.7f, 44), 6, Blue);
            Plate(new SKRect(x, 0, x + 33.7f, 19), 6, Sky);
        }
    }

    private void DrawRing()
    {
        for (int i = 0; i < lines.Length; i++)
            Circle(126, 126, 96 + i * 12, lines[i], Line);
    }

    private void DrawKnob()
    {
        // The blue disc lies 8 lower than the white one and shows below it as the knob's side.
        // Each has its own ink disc, 4 wider, as an outline.
        Circle(52, 60, 50, Palette.Ink);
        Circle(52, 60, 46, Blue);
        Circle(52, 52, 50, Palette.Ink);
        Circle(52, 52, 46, white);
    }

    /// <summary>Seen from straight above: outlines inside each other, the edge's colour and the top's by turns.</summary>
    private void DrawNested(int corners, float lobes, PlateColors colors, params float[] radii)
    {
        for (int ring = 0; ring < radii.Length; ring++)
        {
            using var builder = new SKPathBuilder();
            var points = new SKPoint[corners];
            for (int i = 0; i < corners; i++)
            {
                float angle = i * 2 * MathF.PI / corners;
                // With lobes the radius swings three times a turn between its full value and 1 - 2
                // * lobes of it: for 0.14, between 44 and about 31.7. Without lobes the corners
                // make a regular polygon.
                float radius = radii[ring] * (1 - lobes + lobes * MathF.Cos(3 * angle));
                (float sine, float cosine) = MathF.SinCos(angle - MathF.PI / 2 + (lobes > 0 ? ring * 0.19f : 0));
                points[i] = new SKPoint(48 + cosine * radius, 48 + sine * radius);
            }

            builder.AddPoly(points, close: true);
            using SKPath outline = builder.Detach();
            // Only the outermost shape gets an ink line. The fill drawn afterwards hides its inner
            // half, so 4.5 of the 9 pixels remain.
            if (ring == 0)
            {
                using SKPaint ink = Paint(Palette.Ink, 9);
                canvas.DrawPath(outline, ink);
            }

            using SKPaint fill = Paint(ring % 2 == 0 ? colors.Edge : colors.Top);
            canvas.DrawPath(outline, fill);
        }
    }

    private void DrawBase()
    {
        Circle(48, 48, 47, Palette.Ink);
        Circle(48, 48, 41, white);
        canvas.Save();
        // Three quarters of the size about the same middle: 12 + 48 * 0.75 = 48. The hexagon then
        // reaches 31.5 from it, inside the white disc of 41.
        canvas.Translate(12, 12);
        canvas.Scale(0.75f);
        DrawNested(6, 0, new PlateColors(Sky, Blue), 42, 31, 18);
        canvas.Restore();
    }

    private void DrawCross()
    {
        using SKPaint paint = Paint(Palette.Ink, 14);
        canvas.DrawLine(24, 24, 72, 72, paint);
        canvas.DrawLine(72, 24, 24, 72, paint);
    }

    private void DrawArrow()
    {
        using SKPaint paint = Paint(Palette.Ink, 9);
        canvas.DrawLine(8, 8, 24, 24, paint);
        canvas.DrawLine(24, 24, 40, 8, paint);
    }
}
