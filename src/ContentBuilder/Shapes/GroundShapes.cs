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

    /// <summary>Points around each step of the land.</summary>
    private const int Roundness = 144;

    private static readonly float[] Widths = [1.6f, 2.4f, 3.2f, 4.4f, 6];
    private static readonly float[] Depths = [1.1f, 1.2f, 1.4f, 1.7f, 2.2f, 6];

    /// <param name="wider">How far the outline lies outside the ground's own one.</param>
    public static Vector2[] Outline(Rect level, float wider = 0)
    {
        float x = level.Width / 2 + Margin + wider, y = level.Height / 2 + Margin + wider, cut = CutCorner + wider * 0.586f;
        Vector2[] corners = [new(x - cut, -y), new(x, cut - y), new(x, y - cut), new(x - cut, y), new(cut - x, y), new(-x, y - cut), new(-x, cut - y), new(cut - x, -y)];
        return Array.ConvertAll(corners, corner => corner + level.Center);
    }

    /// <summary>The distance to the nearest side of a convex outline that runs counter-clockwise; below 0 outside it.</summary>
    public static float DepthInside(Vector2[] outline, Vector2 point) => outline.Index().Min(corner =>
        Vector2.Cross(Vector2.Normalize(outline[(corner.Index + 1) % outline.Length] - corner.Item), point - corner.Item));

    public static Mesh Ground(Rect level) => new PlateMesh().AddFace(Outline(level), 0, Palette.Ground, Vector3.UnitY).ToMesh("Ground");

    /// <summary>Five steps downwards, whose outlines grow rounder and wavier, and then the deep.</summary>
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
            edge = Palette.Land[i].Edge;
            inner = outer;
        }

        return plates.ToMesh("Land");
    }

    /// <summary>Contour lines in three soft lobes around a place, each fifth one twice as wide.</summary>
    public static Mesh ContourLines(Rect level, Vector2 middle, float height)
    {
        var ground = Outline(level);
        float reach = ground.Max(corner => Vector2.Distance(corner, middle)) * 1.12f;
        var points = new List<Vector3>();
        var triangles = new List<int>();
        for (int line = 1; line * LineDistance < reach; line++)
        {
            float radius = line * LineDistance, half = LineWidth / (line % 5 == 0 ? 1 : 2);
            int steps = Math.Clamp(line * 12 + 48, 60, 180);
            for (int i = 0; i < steps; i++)
            {
                Vector2 a = At(i, radius - half), b = At(i + 1, radius - half), c = At(i + 1, radius + half), d = At(i, radius + half);
                AddInside(ground, [a, b, c, d]);
            }

            Vector2 At(int step, float distance)
            {
                float angle = step * 2 * MathF.PI / steps;
                var (sine, cosine) = MathF.SinCos(angle);
                return middle + new Vector2(cosine, sine) * distance * (1 + 0.1f * MathF.Cos(3 * angle + 0.5f + radius * 0.02f));
            }
        }

        var mesh = new Mesh { Name = "Contour lines" };
        var colors = new Color32[points.Count];
        colors.AsSpan().Fill(Palette.ContourLine);
        var normals = new Vector3[points.Count];
        normals.AsSpan().Fill(Vector3.UnitY);
        mesh.Set(points.ToArray(), triangles.ToArray(), normals, colors);
        return mesh;

        // The part of a piece that lies on the ground.
        void AddInside(Vector2[] outline, List<Vector2> piece)
        {
            for (int i = 0; i < outline.Length && piece.Count > 0; i++)
            {
                Vector2 corner = outline[i], along = outline[(i + 1) % outline.Length] - corner;
                var kept = new List<Vector2>();
                for (int j = 0; j < piece.Count; j++)
                {
                    Vector2 from = piece[j], to = piece[(j + 1) % piece.Count];
                    float a = Side(from), b = Side(to);
                    if (a >= 0)
                        kept.Add(from);
                    if (a >= 0 != b >= 0)
                        kept.Add(Vector2.Lerp(from, to, a / (a - b)));
                }

                piece = kept;
                float Side(Vector2 point) => along.X * (point.Y - corner.Y) - along.Y * (point.X - corner.X);
            }

            int first = points.Count;
            foreach (var point in piece)
                points.Add(new Vector3(point.X, height, point.Y));
            for (int i = 2; i < piece.Count; i++)
                triangles.AddRange([first, first + i - 1, first + i]);
        }
    }

    /// <summary>The outline of a step of the land. Each loses a little more of the straight lines of the ground.</summary>
    private static Vector2[] Step(Rect level, int step, float wider)
    {
        const float wave = 0.42f;
        var corners = Outline(level, wider);
        var outline = new Vector2[Roundness];
        for (int i = 0; i < Roundness; i++)
        {
            float way = i * (float)corners.Length / Roundness;
            int corner = (int)way;
            var point = Vector2.Lerp(corners[corner], corners[(corner + 1) % corners.Length], way - corner);
            var away = point - level.Center;
            float angle = MathF.Atan2(away.Y, away.X);
            float swing = MathF.Sin(angle * 5 + 1 + step * 0.35f) * 0.5f + MathF.Sin(angle * 9 + 2.2f - step * 0.3f) * 0.35f + MathF.Sin(angle * 2 + 0.4f) * 0.35f;
            outline[i] = point + Vector2.Normalize(away) * (wave * step * swing);
        }

        for (int pass = 0; pass < step * 6; pass++)
        {
            var old = (Vector2[])outline.Clone();
            for (int i = 0; i < Roundness; i++)
                outline[i] = (old[(i + Roundness - 1) % Roundness] + old[(i + 1) % Roundness] + 2 * old[i]) / 4;
        }

        return outline;
    }
}
