/*
 * Aligns a finished text layout within an area and writes it to a quad list, four vertices for
 * each visible glyph or sprite. Write first counts the glyphs that have a picture, because the
 * vertices are reserved in one block before they are filled. A Writer then walks the lines and
 * their items, once for outlines if there are any, once for letters and once for sprites. Its
 * passes share the same alignment, pen and colour rules, so an outline and its letter land in the
 * same place.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <param name="OutlineWidth">As a fraction of the font size; 0 for no outline.</param>
internal readonly record struct TextPaint(Color Color, CornerColors Gradient, Color OutlineColor = default, float OutlineWidth = 0);

/// <summary>Turns a text that is laid out into quads.</summary>
internal static class TextQuads
{
    /// <summary>As far as the distance fields reach.</summary>
    private const float WidestOutline = (DistanceField.Range - 0.3f) / DistanceField.Em;

    /// <summary>Texels around a letter that only its outline needs.</summary>
    private const float OutlineMargin = DistanceField.Range - 2;

    /// <param name="area">Where to align the text. It may be empty, and a text may be larger than its area.</param>
    public static void Write(QuadList target, TextLayout layout, Rect area, Alignment alignment, in TextPaint paint, Material material)
    {
        int count = 0;
        // The count must match what WriteGlyphs writes, which skips items by the same test and
        // takes four vertices for each remaining one. With a smaller count its slices would run
        // past the end of the span.
        foreach (ref readonly var item in layout.Items)
        {
            if (item.Glyph != null && GlyphAtlas.Draw(item.Glyph) != GlyphPicture.None)
                count++;
        }

        var writer = new Writer(layout, area, alignment, paint);
        if (count > 0)
        {
            // All outlines lie under all letters, or each would cut into the letter before it.
            if (paint.OutlineWidth > 0)
                writer.WriteGlyphs(target.Add(count, GlyphAtlas.Texture, material), isOutline: true);
            writer.WriteGlyphs(target.Add(count, GlyphAtlas.Texture, material), isOutline: false);
        }

        // Sprites come after the letters and so lie over them.
        if (!layout.Sprites.IsEmpty)
            writer.WriteSprites(target);
    }

    private readonly ref struct Writer(TextLayout layout, Rect area, Alignment alignment, TextPaint paint)
    {
        /// <summary>
        /// The remainder gives the column 0, 1 or 2, and halving it gives the share of free width
        /// left of a line: 0, 0.5 or 1.
        /// </summary>
        private readonly float column = (int)alignment % 3 / 2f;
        /// <summary>
        /// The integer division gives the row, halved like the column. With value 4, an area 100
        /// high and a text 40 high, the text begins 30 below the top. If the text is the higher
        /// one, the difference is negative and it sticks out.
        /// </summary>
        private readonly float top = area.Top - (area.Height - layout.Height) * ((int)alignment / 3 / 2f);

        public void WriteGlyphs(Span<QuadVertex> quads, bool isOutline)
        {
            // Turns a fraction of the font size into texels, then into a share of the whole
            // distance range, 2 * Range. The cap keeps the result below one half.
            float outline = isOutline ? MathF.Min(paint.OutlineWidth, WidestOutline) * DistanceField.Em / (2 * DistanceField.Range) : 0;
            // Letters alone do without the outer texels, which keeps their quads small.
            float unused = isOutline ? 0 : OutlineMargin;
            foreach (ref readonly var line in layout.Lines)
            {
                foreach (ref readonly var item in layout.Items.Slice(line.First, line.Count))
                {
                    if (item.Glyph?.Picture is not { } picture || picture == GlyphPicture.None)
                        continue;
                    var pen = Pen(line, item);
                    // The same texels come off the place, in units of Em, and off the picture
                    // below, in units of the atlas size. Changing only one would stretch the
                    // letter.
                    var shape = Shrunk(picture.Quad, unused / DistanceField.Em);
                    var quad = new Rect(pen.X + shape.X * item.Size, pen.Y + shape.Y * item.Size, shape.Width * item.Size, shape.Height * item.Size);
                    WriteQuad(quads, quad, Shrunk(picture.Uv, unused / GlyphAtlas.Size), ColorOf(item));
                    foreach (ref var vertex in quads[..4])
                    {
                        vertex.OutlineWidth = outline;
                        // The distance range measured in layout units: Size / Em is the size of
                        // one texel, so doubling the font size doubles this.
                        vertex.Sharpness = item.Size * 2 * DistanceField.Range / DistanceField.Em;
                        // Uses the alpha that WriteQuad has just stored, so the outline fades with
                        // its letter: 0.8 at a vertex alpha of 51 gives 0.16.
                        if (isOutline)
                            vertex.OutlineColor = (Color32)(paint.OutlineColor with { A = paint.OutlineColor.A * vertex.Color.A / 255f });
                    }

                    // Only a written glyph moves the span on; skipped items take no vertices.
                    quads = quads[4..];
                }
            }
        }

        public void WriteSprites(QuadList target)
        {
            foreach (ref readonly var line in layout.Lines)
            {
                foreach (ref readonly var item in layout.Items.Slice(line.First, line.Count))
                {
                    if (item.Sprite < 0)
                        continue;
                    var (asset, shape, isTinted) = layout.Sprites[item.Sprite];
                    if ((asset.Sheet ?? shape.Sprite.Texture.OrNone()) is not { } sheet)
                        continue;
                    var pen = Pen(line, item);
                    var quad = new Rect(pen.X + shape.BearingX, pen.Y + shape.BearingY - shape.Height, shape.Width, shape.Height);
                    var uv = new Rect(shape.Rect.X / sheet.Width, shape.Rect.Y / sheet.Height, shape.Rect.Width / sheet.Width, shape.Rect.Height / sheet.Height);
                    var color = ColorOf(item);
                    // Each sprite is added by itself, since sheet and material can differ from one
                    // to the next. An untinted one takes only the alpha of the text colour, but
                    // WriteQuad still applies the gradient.
                    WriteQuad(target.Add(1, sheet, asset.Material ?? QuadMaterials.Image), quad, uv, isTinted ? color : Color.White with { A = color.A });
                }
            }
        }

        /// <summary>
        /// Each line is aligned by its own width: 120 in an area of 200 begins 40 further right
        /// when centred. Y points up, so the baseline is subtracted.
        /// </summary>
        private Vector2 Pen(in TextLine line, in TextItem item) => new(area.X + (area.Width - line.Width) * column + item.X, top - line.BaseLine);

        /// <summary>
        /// A colour from the item replaces the paint's, but its alpha is multiplied by the paint's,
        /// so fading the paint fades the whole text.
        /// </summary>
        private Color ColorOf(in TextItem item) => item.Color is { } own ? (Color)own with { A = own.A / 255f * paint.Color.A } : paint.Color;

        private void WriteQuad(Span<QuadVertex> quad, Rect place, Rect uv, Color color)
        {
            // The order is upper left, upper right, lower left, lower right. The gradient spans
            // each quad, not the whole text.
            quad[0] = new QuadVertex(new Vector3(place.X, place.Top, 0), new Vector2(uv.X, uv.Top), Tinted(color, paint.Gradient.UpperLeft), default, 0, 0);
            quad[1] = new QuadVertex(new Vector3(place.Right, place.Top, 0), new Vector2(uv.Right, uv.Top), Tinted(color, paint.Gradient.UpperRight), default, 0, 0);
            quad[2] = new QuadVertex(new Vector3(place.X, place.Y, 0), new Vector2(uv.X, uv.Y), Tinted(color, paint.Gradient.LowerLeft), default, 0, 0);
            quad[3] = new QuadVertex(new Vector3(place.Right, place.Y, 0), new Vector2(uv.Right, uv.Y), Tinted(color, paint.Gradient.LowerRight), default, 0, 0);
        }

        private static Rect Shrunk(Rect rect, float margin) => new(rect.X + margin, rect.Y + margin, rect.Width - 2 * margin, rect.Height - 2 * margin);

        private static Color32 Tinted(Color color, Color corner) =>
            (Color32)new Color(color.R * corner.R, color.G * corner.G, color.B * corner.B, color.A * corner.A);
    }
}
