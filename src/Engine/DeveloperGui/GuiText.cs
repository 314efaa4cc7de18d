using System.Numerics;
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>
/// Draws the developer GUI's text from the shared glyph atlas: sharp at any size and weight, with symbols and markup. Backgrounds come from the same
/// texture, so that a whole panel is one draw call.
/// </summary>
internal static class GuiText
{
    private const float CornerRadius = 5;

    private static readonly TextLayout Layout = new();

    /// <summary>Lays out a text. The result is valid until the next call.</summary>
    public static TextLayout Read(string? text, GuiStyle style)
    {
        Layout.Read(text, style.Face, style.TextSize);
        Layout.Break(float.PositiveInfinity);
        return Layout;
    }

    /// <summary>Draws a filled rectangle with round corners.</summary>
    public static void Fill(ImDrawListPtr target, Rect area, Color color)
    {
        if (color.A <= 0 || area.Width <= 0 || area.Height <= 0)
            return;

        // Nine pieces: the corners keep their size, the rest is stretched. A texel outside the plate smooths its edge.
        const float corner = 12;
        var uv = GlyphAtlas.Draw(GlyphSymbols.Plate).Uv;
        float margin = (uv.Width * GlyphAtlas.Size - GlyphSymbols.PlateSide) / 2;
        float scale = MathF.Min(CornerRadius / 8, MathF.Min(area.Width, area.Height) / (2 * corner));
        ReadOnlySpan<float> texels = [margin - 1, margin + corner, margin + GlyphSymbols.PlateSide - corner, margin + GlyphSymbols.PlateSide + 1];
        ReadOnlySpan<float> columns = [area.X - scale, area.X + corner * scale, area.Right - corner * scale, area.Right + scale];
        ReadOnlySpan<float> rows = [area.Y - scale, area.Y + corner * scale, area.Top - corner * scale, area.Top + scale];
        uint packed = Packed(color);
        target.PrimReserve(9 * 6, 9 * 4);
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                target.PrimRectUV(new Vector2(columns[column], rows[row]), new Vector2(columns[column + 1], rows[row + 1]),
                    new Vector2(uv.X + texels[column] / GlyphAtlas.Size, uv.Y + texels[row] / GlyphAtlas.Size),
                    new Vector2(uv.X + texels[column + 1] / GlyphAtlas.Size, uv.Y + texels[row + 1] / GlyphAtlas.Size), packed);
            }
        }
    }

    public static void Draw(ImDrawListPtr target, TextLayout layout, Rect area, Alignment alignment, Color color)
    {
        float column = (int)alignment % 3 / 2f;
        float top = area.Y + (area.Height - layout.Height) * ((int)alignment / 3 / 2f);
        foreach (ref readonly var line in layout.Lines)
        {
            float left = area.X + (area.Width - line.Width) * column;
            foreach (ref readonly var item in layout.Items.Slice(line.First, line.Count))
            {
                var picture = item.Glyph is null ? GlyphPicture.None : GlyphAtlas.Draw(item.Glyph);
                if (picture == GlyphPicture.None)
                    continue;
                var corner = new Vector2(left + item.X + picture.Quad.X * item.Size, top + line.BaseLine - picture.Quad.Top * item.Size);
                target.PrimReserve(6, 4);
                target.PrimRectUV(corner, corner + picture.Quad.Size * item.Size,
                    new Vector2(picture.Uv.X, picture.Uv.Top), new Vector2(picture.Uv.Right, picture.Uv.Y),
                    Packed(item.Color is { } own ? own : color));
            }
        }
    }

    public static uint Packed(Color color)
    {
        var bytes = (Color32)color;
        return (uint)(bytes.R | bytes.G << 8 | bytes.B << 16 | bytes.A << 24);
    }
}
