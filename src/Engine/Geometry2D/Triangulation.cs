using System.Numerics;

namespace Quarn.Engine;

/// <summary>Splits outlines of any form into convex pieces, by ear clipping.</summary>
internal static class Triangulation
{
    /// <summary>Whether a counter-clockwise polygon is convex. Collinear corners count as convex.</summary>
    public static bool IsConvex(ReadOnlySpan<Vector2> polygon)
    {
        for (int i = 0; i < polygon.Length; i++)
        {
            Vector2 a = polygon[i], b = polygon[(i + 1) % polygon.Length], c = polygon[(i + 2) % polygon.Length];
            if (PolygonCutter.Cross(b - a, c - b) < -1e-5f * (b - a).Length() * (c - b).Length())
                return false;
        }

        return true;
    }

    /// <summary>The outline itself if it is convex, else triangles. Each piece runs counter-clockwise.</summary>
    public static List<Vector2[]> ToConvexPieces(ReadOnlySpan<Vector2> outline, PolygonCollider2D owner)
    {
        Vector2[] turned = outline.ToArray();
        if (PolygonCutter.Area(turned) < 0)
            Array.Reverse(turned);
        if (turned.Length < 3 || PolygonCutter.Area(turned) == 0)
            return [];
        if (IsConvex(turned))
            return [turned];
        var triangles = new List<Vector2[]>();
        var left = turned.ToList();
        while (left.Count > 3)
        {
            int ear = FindEar(left);
            if (ear < 0)
            {
                EngineConsole.Error($"{owner.Description}: the outline crosses itself, so a part of the floor is missing.");
                return triangles;
            }

            triangles.Add([left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]]);
            left.RemoveAt(ear);
        }

        triangles.Add(left.ToArray());
        return triangles;
    }

    /// <summary>A corner that can be cut off without cutting into another part of the outline.</summary>
    private static int FindEar(List<Vector2> polygon)
    {
        for (int i = 0; i < polygon.Count; i++)
        {
            Vector2 a = polygon[(i + polygon.Count - 1) % polygon.Count], b = polygon[i], c = polygon[(i + 1) % polygon.Count];
            if (PolygonCutter.Cross(b - a, c - b) >= 0 && !polygon.Exists(point => point != a && point != b && point != c && IsInside(a, b, c, point)))
                return i;
        }

        return -1;
    }

    private static bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 point) =>
        PolygonCutter.Cross(b - a, point - a) >= 0 && PolygonCutter.Cross(c - b, point - b) >= 0 && PolygonCutter.Cross(a - c, point - c) >= 0;
}
