using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>The part of the screen that is left for markers in one frame. All measures are pixels.</summary>
internal sealed class FreeArea
{
    /// <summary>Keeps rounding errors from making a box overlap what it was moved next to.</summary>
    private const float Clearance = 0.5f;

    /// <summary>The weight of the distance from the previous position, so that a marker does not flip between two equally good places.</summary>
    private const float Inertia = 0.5f;

    private readonly List<Rect> taken_ = [];

    /// <summary>Returns the screen rectangle around a circle on the ground; empty for a circle behind the camera.</summary>
    public static Rect Around(Camera camera, Vector3 center, float radius)
    {
        var near = camera.WorldToScreen(center - Vector3.UnitZ * radius);
        var far = camera.WorldToScreen(center + Vector3.UnitZ * radius);
        var left = camera.WorldToScreen(center - Vector3.UnitX * radius).X;
        var right = camera.WorldToScreen(center + Vector3.UnitX * radius).X;
        return near.Z > 0 ? new Rect(left, near.Y, right - left, far.Y - near.Y) : default;
    }

    public void Clear() => taken_.Clear();

    public void Take(Rect area) => taken_.Add(area);

    /// <summary>Reserves the ellipse inside the rectangle, as a cross of two rectangles that leaves the corners free.</summary>
    public void TakeEllipse(Rect area)
    {
        var corner = area.Size * (1 - MathF.Sqrt(0.5f)) / 2;
        Take(area.Grown(-corner.X, 0));
        Take(area.Grown(0, -corner.Y));
    }

    public bool IsFree(Rect box)
    {
        foreach (var area in taken_)
            if (area.Overlaps(box))
                return false;
        return true;
    }

    /// <summary>Returns the shortest shift that makes the box free and within the limits, or zero if there is none.</summary>
    public Vector2 FindShift(Rect box, Rect limits, Vector2 lastShift)
    {
        var least = new Vector2(limits.X - box.X, limits.Y - box.Y);
        var most = new Vector2(limits.Right - box.Right, limits.Top - box.Top);
        var (best, bestCost) = (Vector2.Zero, float.MaxValue);

        // On each axis the best place either needs no move, or touches the side of something.
        for (var column = -1; column < 2 * taken_.Count; column++)
        {
            var x = MathF.Min(MathF.Max(ShiftBeside(box, column).X, least.X), most.X);
            for (var row = -1; row < 2 * taken_.Count && MathF.Abs(x) < bestCost; row++)
            {
                var shift = new Vector2(x, MathF.Min(MathF.Max(ShiftBeside(box, row).Y, least.Y), most.Y));
                var cost = shift.Length() + Inertia * Vector2.Distance(shift, lastShift);
                if (cost < bestCost && IsFree(box.Moved(shift)))
                    (best, bestCost) = (shift, cost);
            }
        }

        return best;
    }

    /// <summary>For each axis, the move that puts the box before (even sides) or behind (odd sides) a taken area. Side -1 is no move.</summary>
    private Vector2 ShiftBeside(Rect box, int side)
    {
        if (side < 0)
            return Vector2.Zero;
        var area = taken_[side / 2].Grown(Clearance, Clearance);
        return side % 2 == 0 ? new Vector2(area.X - box.Right, area.Y - box.Top) : new Vector2(area.Right - box.X, area.Top - box.Y);
    }
}
