using System.Numerics;
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>
/// Draws with the glyphs of all other texts: sharp at any size and weight, with symbols and markup.
/// Areas of one colour come from the same texture, so that a whole panel goes out in one call.
/// </summary>
internal static class GuiText
{
    private static readonly TextLayout Layout = new();

    /// <summary>Valid until the next call.</summary>
    public static TextLayout Read(string? text, GuiStyle style)
    {
        Layout.Read(text, style.Face, style.TextSize);
        Layout.Break(float.PositiveInfinity);
        return Layout;
    }

    public static void Fill(ImDrawListPtr target, Rect area, Color color)
    {
        if (color.A <= 0)
            return;
        var uv = GlyphAtlas.Draw(GlyphSymbols.Solid).Uv.Center;
        target.PrimReserve(6, 4);
        target.PrimRectUV(new Vector2(area.X, area.Y), new Vector2(area.Right, area.Top), uv, uv, Packed(color));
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
                if (item.Glyph is null || GlyphAtlas.Draw(item.Glyph) is var picture && picture == GlyphPicture.None)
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
