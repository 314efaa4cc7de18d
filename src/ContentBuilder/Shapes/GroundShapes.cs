using System.Numerics;

namespace Quarn.ContentBuilder.Shapes;

/// <summary>
/// The ground of a level, around the rectangle that the pit moves in, and the land that falls away around it.
/// Outlines run counter-clockwise as seen from above.
/// </summary>
internal static class GroundShapes
{
    private const float Margin = 3;
    private const float CutCorner = 4;
    private const float LineDistance = 1.8f;
    private const float LineWidth = 0.09f;
    private const float CornerRadius = 6;

    /// <summary>Points on each side of a rounded outline, and as many on each corner.</summary>
    private const int Roundness = 20;

    /// <summary>Contour lines on the land lie this much above their terrace.</summary>
    private const float LandLineHeight = 0.03f;

    /// <summary>The terraces' widths, from the top down. The last reaches as far as the largest pit sees from a corner, in a wide window.</summary>
    private static readonly float[] Widths = [3.6f, 6, 9, 13, 48];
    private static readonly float[] Depths = [1.1f, 1.2f, 1.4f, 1.7f, 2.2f, 6];

    /// <summary>The ground's outline for physics and navigation. Its round corners are cut straight, since each point slows down cutting out a pit.</summary>
    public static Vector2[] Outline(Rect level)
    {
        const float cut = CutCorner;
        float x = level.Width / 2 + Margin, y = level.Height / 2 + Margin;
        Vector2[] corners = [new(x - cut, -y), new(x, cut - y), new(x, y - cut), new(x - cut, y), new(cut - x, y), new(-x, y - cut), new(-x, cut - y), new(cut - x, -y)];
        return Array.ConvertAll(corners, corner => corner + level.Center);
    }

    /// <summary>The distance to the nearest side of a convex outline that runs counter-clockwise; below 0 outside it.</summary>
    public static float DepthInside(Vector2[] outline, Vector2 point) => outline.Index().Min(corner =>
        Vector2.Cross(Vector2.Normalize(outline[(corner.Index + 1) % outline.Length] - corner.Item), point - corner.Item));

    public static Mesh Ground(Rect level) => new PlateMesh().AddFace(Step(level, 0, 0), 0, Palette.Ground, Vector3.UnitY).ToMesh("Ground");

    /// <summary>Five terraces with contour lines, downwards, whose outlines grow wider and wavier; and then the deep.</summary>
    public static Mesh Land(Rect level)
    {
        var plates = new PlateMesh();
        var inner = Step(level, 0, 0);
        var edge = Palette.GroundEdge;
        float height = 0, wider = 0;
        for (int i = 0; i < Depths.Length; i++)
        {
            plates.AddWall(inner, height - Depths[i], height, edge, isInside: false);
            height -= Depths[i];
            if (i == Widths.Length)
                break;
            wider += Widths[i];
            var outer = Step(level, i + 1, wider);
            plates.AddRing(inner, outer, height, Palette.Land[i].Top);
            AddLandLines(plates, inner, outer, i, height + LandLineHeight);
            edge = Palette.Land[i].Edge;
            inner = outer;
        }

        return plates.ToMesh("Land");
    }

    /// <summary>Contour lines in three soft lobes around a place, each fifth one twice as wide.</summary>
    public static Mesh ContourLines(Rect level, Vector2 middle, float height)
    {
        var ground = Step(level, 0, 0);
        float reach = ground.Max(corner => Vector2.Distance(corner, middle)) * 1.12f;
        var lines = new PlateMesh();
        for (int line = 1; line * LineDistance < reach; line++)
        {
            float radius = line * LineDistance, half = LineWidth / (line % 5 == 0 ? 1 : 2);
            int steps = Math.Clamp(line * 12 + 48, 60, 180);
            for (int i = 0; i < steps; i++)
            {
                Vector2[] piece = [At(i, radius - half), At(i + 1, radius - half), At(i + 1, radius + half), At(i, radius + half)];

                // The level's rectangle lies inside the ground, so nothing in it needs clipping.
                lines.AddConvex(Array.TrueForAll(piece, level.Contains) ? piece : Clip(piece, ground), height, Palette.ContourLine);
            }

            Vector2 At(int step, float distance)
            {
                float angle = step * 2 * MathF.PI / steps;
                var (sine, cosine) = MathF.SinCos(angle);
                return middle + new Vector2(cosine, sine) * distance * (1 + 0.1f * MathF.Cos(3 * angle + 0.5f + radius * 0.02f));
            }
        }

        return lines.ToMesh("Contour lines");
    }

    /// <summary>The part of a convex piece that lies inside a convex outline; empty if it lies outside.</summary>
    private static Vector2[] Clip(Vector2[] piece, Vector2[] outline)
    {
        for (int i = 0; i < outline.Length && piece.Length > 0; i++)
        {
            Vector2 corner = outline[i], along = outline[(i + 1) % outline.Length] - corner;
            var kept = new List<Vector2>();
            for (int j = 0; j < piece.Length; j++)
            {
                Vector2 from = piece[j], to = piece[(j + 1) % piece.Length];
                float a = Vector2.Cross(along, from - corner), b = Vector2.Cross(along, to - corner);
                if (a >= 0)
                    kept.Add(from);
                if (a >= 0 != b >= 0)
                    kept.Add(Vector2.Lerp(from, to, a / (a - b)));
            }

            piece = [.. kept];
        }

        return piece;
    }

    /// <summary>Lines between the two outlines of a terrace. They are farther apart and wider on each lower one, which is seen from farther away.</summary>
    private static void AddLandLines(PlateMesh plates, Vector2[] inner, Vector2[] outer, int terrace, float height)
    {
        float width = Widths[terrace], half = LineWidth * (1 + terrace * 0.4f) / 2;
        int gaps = (int)MathF.Round(width / (LineDistance * (1 + terrace * 0.25f)));

        // Dark on the light terraces, light on the dark ones.
        var color = terrace < 2 ? Palette.Land[terrace].Edge : Palette.Land[terrace - 1].Edge;
        for (int line = 1; line < gaps; line++)
            plates.AddRing(Between((float)line / gaps - half / width), Between((float)line / gaps + half / width), height, color);

        Vector2[] Between(float share) => [.. inner.Zip(outer, (from, to) => Vector2.Lerp(from, to, share))];
    }

    /// <summary>The outline of a step of the land, with round corners. Step 0 is the ground; each further one is wavier.</summary>
    /// <param name="wider">How far it lies outside the ground.</param>
    private static Vector2[] Step(Rect level, int step, float wider)
    {
        const float wave = 0.38f;
        var straight = Vector2.Max(level.Size / 2 + new Vector2(Margin - CornerRadius), new Vector2(0.5f));
        Vector2[] centers = [straight, straight * new Vector2(-1, 1), -straight, straight * new Vector2(1, -1)];
        var outline = new List<Vector2>();
        for (int corner = 0; corner < centers.Length; corner++)
        {
            for (int i = 0; i < Roundness; i++)
                Add(centers[corner], corner + (float)i / Roundness);
            for (int i = 0; i < Roundness; i++)
                Add(Vector2.Lerp(centers[corner], centers[(corner + 1) % centers.Length], (float)i / Roundness), corner + 1);
        }

        return [.. outline];

        void Add(Vector2 center, float quarterTurns)
        {
            var (sine, cosine) = MathF.SinCos(quarterTurns * MathF.PI / 2);
            var point = center + new Vector2(cosine, sine) * (CornerRadius + wider);
            float angle = MathF.Atan2(point.Y, point.X);
            float swing = MathF.Sin(angle * 5 + 1 + step * 0.35f) * 0.5f + MathF.Sin(angle * 9 + 2.2f - step * 0.3f) * 0.35f + MathF.Sin(angle * 2 + 0.4f) * 0.35f;
            outline.Add(level.Center + point + Vector2.Normalize(point) * (wave * MathF.Sqrt(wider) * swing));
        }
    }
}
