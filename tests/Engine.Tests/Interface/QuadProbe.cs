/*
 * Finds the vertex values that a quad list shows at a point, so that drawn output can be checked
 * without rendering it. At splits each run of four vertices into two triangles, and Weights tells
 * whether the point is inside and how near it is to each corner.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

/// <summary>Looks into a quad list as a viewer does: what lies at a point?</summary>
internal static class QuadProbe
{
    private static readonly int[] Triangles = [0, 1, 2, 2, 1, 3];

    /// <summary>The topmost vertex values there, or none where nothing is drawn.</summary>
    public static QuadVertex? At(QuadList quads, float x, float y)
    {
        QuadVertex? found = null;
        for (int first = 0; first < quads.Vertices.Length; first += 4)
        {
            for (int corner = 0; corner < 6; corner += 3)
            {
                QuadVertex a = quads.Vertices[first + Triangles[corner]];
                QuadVertex b = quads.Vertices[first + Triangles[corner + 1]];
                QuadVertex c = quads.Vertices[first + Triangles[corner + 2]];
                // Later matches overwrite earlier ones, so the last quad in the list counts as
                // topmost. Only Uv is blended; the other values are those of the triangle's first
                // corner.
                if (Weights(new Vector2(x, y), a, b, c) is { } w)
                    found = a with { Uv = a.Uv * w.X + b.Uv * w.Y + c.Uv * w.Z };
            }
        }

        return found;
    }

    private static Vector3? Weights(Vector2 p, QuadVertex a, QuadVertex b, QuadVertex c)
    {
        float area = Cross(a.Position, b.Position, c.Position);
        if (MathF.Abs(area) < 1e-6f)
            return null;
        var point = new Vector3(p, 0);
        // Dividing by the signed area lets either winding work. For corners (0,0), (1,0), (0,1)
        // and the point (0.25, 0.25) the weights are 0.5, 0.25 and 0.25; a point on an edge has a
        // zero and still counts as inside.
        var weights = new Vector3(Cross(point, b.Position, c.Position), Cross(a.Position, point, c.Position), Cross(a.Position, b.Position, point)) / area;
        return weights.X >= 0 && weights.Y >= 0 && weights.Z >= 0 ? weights : null;
    }

    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
