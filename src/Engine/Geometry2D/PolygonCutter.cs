using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>Clips convex, counter-clockwise polygons along lines. Both sides of a cut get the very same vertices, so that no gap opens.</summary>
internal sealed class PolygonCutter
{
    /// <summary>Pieces with a smaller area are dropped. In square units.</summary>
    private const float Sliver = 0.0001f;

    private List<Vector2> rest = [];
    private List<Vector2> left = [];
    private readonly List<Vector2> right = [];

    /// <summary>Adds the piece minus the hole to the tile, in as many convex pieces as it takes. Returns whether the hole overlapped it.</summary>
    public bool Subtract(ReadOnlySpan<Vector2> piece, ReadOnlySpan<Vector2> hole, FloorTile target)
    {
        int before = target.Count;
        Take(piece);
        for (int i = 0; i < hole.Length; i++)
        {
            Split(hole[i], hole[(i + 1) % hole.Length]);
            if (Area(CollectionsMarshal.AsSpan(right)) >= Sliver)
                target.Add(CollectionsMarshal.AsSpan(right));
            (rest, left) = (left, rest);
            if (Area(CollectionsMarshal.AsSpan(rest)) >= Sliver)
                continue;
            target.Shorten(before);
            target.Add(piece);
            return false;
        }

        return true;
    }

    /// <summary>Adds the part of the piece that lies in the window.</summary>
    public void Intersect(ReadOnlySpan<Vector2> piece, ReadOnlySpan<Vector2> window, FloorTile target)
    {
        Take(piece);
        for (int i = 0; i < window.Length; i++)
        {
            Split(window[i], window[(i + 1) % window.Length]);
            (rest, left) = (left, rest);
        }

        if (Area(CollectionsMarshal.AsSpan(rest)) >= Sliver)
            target.Add(CollectionsMarshal.AsSpan(rest));
    }

    /// <summary>The signed area: above 0 for a counter-clockwise polygon.</summary>
    public static float Area(ReadOnlySpan<Vector2> polygon)
    {
        float twice = 0;
        for (int i = 2; i < polygon.Length; i++)
            twice += Cross(polygon[i - 1] - polygon[0], polygon[i] - polygon[0]);
        return twice / 2;
    }

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private void Take(ReadOnlySpan<Vector2> piece)
    {
        rest.Clear();
        rest.AddRange(piece);
    }

    private void Split(Vector2 from, Vector2 to)
    {
        left.Clear();
        right.Clear();
        if (rest.Count == 0)
            return;
        var along = to - from;
        Vector2 last = rest[^1];
        float lastSide = Cross(along, last - from);
        foreach (var point in rest)
        {
            float side = Cross(along, point - from);
            if (side > 0 != lastSide > 0 && side != 0 && lastSide != 0)
            {
                var crossing = Vector2.Lerp(last, point, lastSide / (lastSide - side));
                left.Add(crossing);
                right.Add(crossing);
            }

            if (side >= 0)
                left.Add(point);
            if (side <= 0)
                right.Add(point);
            (last, lastSide) = (point, side);
        }
    }
}
