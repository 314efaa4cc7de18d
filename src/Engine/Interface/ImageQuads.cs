/*
 * Turns a rectangle and an optional sprite into quads that are appended to a QuadList. Image.Build
 * picks the entry point by its kind; Sliced falls back to Simple when there are no borders, and
 * Filled hands the half circle to a polygon. Places in the picture are shares from 0 to 1, counted
 * from the lower left, which At turns into texture coordinates. Nothing is kept between calls.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>The quads of a picture in a rectangle, for images on a canvas and for sprites in the world.</summary>
internal static class ImageQuads
{
    /// <summary>
    /// The order is upper left, upper right, lower left, lower right. At and Fill index by it, so
    /// all three must change together.
    /// </summary>
    private static readonly Vector2[] WholeTexture = [new(0, 1), new(1, 1), new(0, 0), new(1, 0)];

    public static void Simple(QuadList target, Rect area, Sprite? sprite, Color32 color, Material material) =>
        Fill(target.Add(1, sprite?.Texture, material), area, Corners(sprite), 0, 0, 1, 1, color);

    /// <summary>Nine-slice scaling. Borders keep their size of one unit a pixel, and shrink together where the area is smaller than they are.</summary>
    public static void Sliced(QuadList target, Rect area, Sprite? sprite, Color32 color, Material material, float unitsPerPixel = 1)
    {
        if (sprite == null || sprite.Border == default)
        {
            Simple(target, area, sprite, color, material);
            return;
        }

        Vector4 border = sprite.Border * unitsPerPixel;
        // One factor for both axes keeps the borders in proportion. With borders of 20 and 20 in a
        // width of 30 it is 0.75: each becomes 15 wide and the middle column vanishes.
        float shrink = MathF.Min(1, MathF.Min(Share(area.Width, border.X + border.Z), Share(area.Height, border.Y + border.W)));
        border *= shrink;
        Span<float> x = [0, border.X, area.Width - border.Z, area.Width];
        Span<float> y = [0, border.Y, area.Height - border.W, area.Height];
        // Taken from the unshrunk border, so a shrunken one still shows its whole strip of the
        // picture, only smaller.
        Span<float> u = [0, sprite.Border.X / sprite.Rect.Width, 1 - sprite.Border.Z / sprite.Rect.Width, 1];
        Span<float> v = [0, sprite.Border.Y / sprite.Rect.Height, 1 - sprite.Border.W / sprite.Rect.Height, 1];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var part = new Rect(area.X + x[column], area.Y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                // Drops columns and rows without a border, and a middle that the borders have used
                // up.
                if (part.Width > 0 && part.Height > 0)
                    Fill(target.Add(1, sprite.Texture, material), part, Corners(sprite), u[column], v[row], u[column + 1], v[row + 1], color);
            }
        }
    }

    public static void Filled(QuadList target, Rect area, Sprite? sprite, FillFrom from, float amount, Color32 color, Material material)
    {
        if (amount <= 0)
            return;
        if (from == FillFrom.HalfCircle)
        {
            HalfCircle(target, area, sprite, amount, color, material);
            return;
        }

        (float left, float bottom, float right, float top) = from switch
        {
            FillFrom.Left => (0, 0, amount, 1),
            FillFrom.Right => (1 - amount, 0, 1, 1),
            FillFrom.Bottom => (0, 0, 1, amount),
            _ => (0f, 1 - amount, 1f, 1f),
        };
        // Position and texture are cut by the same shares, so the picture is uncovered, not
        // squeezed. Right with 0.25 starts at 0.75 of the width and of the picture.
        var part = new Rect(area.X + left * area.Width, area.Y + bottom * area.Height, (right - left) * area.Width, (top - bottom) * area.Height);
        Fill(target.Add(1, sprite?.Texture, material), part, Corners(sprite), left, bottom, right, top, color);
    }

    /// <summary>
    /// Angles run around the lower centre: 0 lies to its left, 90 above it, 180 to its right.
    /// The part from 180 × (1 − amount) to 180 degrees is shown.
    /// </summary>
    private static void HalfCircle(QuadList target, Rect area, Sprite? sprite, float amount, Color32 color, Material material)
    {
        float half = area.Width / 2;
        if (half <= 0 || area.Height <= 0)
            return;
        (float sine, float cosine) = MathF.SinCos(MathF.PI * (1 - amount));
        // The distance from the lower centre to the rectangle's edge along the starting angle: the
        // nearer of side and top. The lower limits avoid a division by zero for upright and level
        // rays.
        float toEdge = MathF.Min(half / MathF.Max(MathF.Abs(cosine), 1e-6f), area.Height / MathF.Max(sine, 1e-6f));
        // For a tiny amount, rounding can make the sine slightly negative; the limit keeps the
        // point on the lower edge.
        var start = new Vector2(half - cosine * toEdge, MathF.Max(sine, 0) * toEdge);

        Span<Vector2> outline = stackalloc Vector2[5];
        int count = 0;
        outline[count++] = new Vector2(half, 0);
        outline[count++] = start;
        // The outline runs clockwise and takes in only corners after the start. Amount 1 starts at
        // the lower left and needs all five points; 0.5 starts at the top centre and skips this
        // corner.
        if (start.X <= 0 && start.Y < area.Height)
            outline[count++] = new Vector2(0, area.Height);
        if (start.X < area.Width)
            outline[count++] = new Vector2(area.Width, area.Height);
        outline[count++] = new Vector2(area.Width, 0);

        ReadOnlySpan<Vector2> corners = Corners(sprite);
        Span<QuadVertex> ring = stackalloc QuadVertex[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 share = outline[i] / area.Size;
            ring[i] = new QuadVertex(new Vector3(area.X + outline[i].X, area.Y + outline[i].Y, 0), At(corners, share.X, share.Y), color, default, 0, 0);
        }

        QuadPolygon.Add(target, ring, sprite?.Texture, material, default);
    }

    /// <summary>
    /// A side without borders gives 1, so it never causes shrinking; a negative size counts as 0.
    /// </summary>
    private static float Share(float available, float wanted) => wanted > 0 ? MathF.Max(available, 0) / wanted : 1;

    private static ReadOnlySpan<Vector2> Corners(Sprite? sprite) => sprite != null && sprite.Corners.Length == 4 ? sprite.Corners : WholeTexture;

    private static Vector2 At(ReadOnlySpan<Vector2> corners, float x, float y) =>
        Vector2.Lerp(Vector2.Lerp(corners[2], corners[3], x), Vector2.Lerp(corners[0], corners[1], x), y);

    private static void Fill(Span<QuadVertex> quad, Rect area, ReadOnlySpan<Vector2> corners, float left, float bottom, float right, float top, Color32 color)
    {
        quad[0] = new QuadVertex(new Vector3(area.X, area.Top, 0), At(corners, left, top), color, default, 0, 0);
        quad[1] = new QuadVertex(new Vector3(area.Right, area.Top, 0), At(corners, right, top), color, default, 0, 0);
        quad[2] = new QuadVertex(new Vector3(area.X, area.Y, 0), At(corners, left, bottom), color, default, 0, 0);
        quad[3] = new QuadVertex(new Vector3(area.Right, area.Y, 0), At(corners, right, bottom), color, default, 0, 0);
    }
}
