using System.Numerics;

namespace Quarn.Engine;

/// <summary>A circle on the ground, with X and Z of the world, that nobody walks through.</summary>
public readonly record struct NavCircle(Vector2 Center, float Radius);

/// <summary>The walkable ground of a level: a flat grid of cells, each free or blocked.</summary>
public sealed class NavMeshData : EngineObject
{
    public const float CellSize = 0.25f;

    internal NavMeshData(NavGrid grid) => Grid = grid;

    public int Columns => Grid.Columns;

    public int Rows => Grid.Rows;

    public override long MemorySize => Grid.Columns * (long)Grid.Rows * 2 * sizeof(int);

    internal NavGrid Grid { get; }

    /// <summary>Bakes a navigation mesh. A cell is free if its centre keeps the agent's radius from the outline and from all circles.</summary>
    /// <param name="outline">The floor, with X and Z of the world, in either direction.</param>
    public static NavMeshData Bake(ReadOnlySpan<Vector2> outline, ReadOnlySpan<NavCircle> obstacles, float agentRadius, float height = 0)
    {
        if (outline.Length < 3)
            throw new ArgumentException($"An outline of {outline.Length} points encloses no floor.", nameof(outline));
        var (min, max) = (outline[0], outline[0]);
        foreach (var point in outline)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        var size = (max - min) / CellSize;
        var frame = new NavFrame(min, (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y), height, agentRadius);
        bool[] free = new bool[frame.Count];
        for (int cell = 0; cell < free.Length; cell++)
            free[cell] = IsWellInside(frame.MiddleOf(cell), outline, agentRadius);
        foreach (var obstacle in obstacles)
            frame.Block(free, obstacle);
        return new NavMeshData(new NavGrid(frame, free));
    }

    public bool IsFree(int column, int row) => Grid.IsFree(column, row);

    public Vector3 MiddleOf(int column, int row) => Grid.Frame.ToWorld(Grid.Frame.MiddleOf(column, row));

    /// <summary>Whether the point lies on the mesh, as seen from above.</summary>
    public bool Contains(Vector3 point) => Grid.RegionAt(NavFrame.Flat(point)) != NavGrid.Blocked;

    /// <summary>How near an agent that starts on the mesh can get to the target, as seen from above. Infinite for a start off the mesh.</summary>
    public float ClosestApproach(Vector3 start, Vector3 target)
    {
        int region = Grid.RegionAt(NavFrame.Flat(start));
        return region == NavGrid.Blocked ? float.PositiveInfinity : Vector2.Distance(Grid.NearestIn(region, NavFrame.Flat(target)), NavFrame.Flat(target));
    }

    private static bool IsWellInside(Vector2 point, ReadOnlySpan<Vector2> outline, float margin)
    {
        bool isInside = false;
        var from = outline[^1];
        foreach (var to in outline)
        {
            var edge = to - from;
            float share = edge == default ? 0 : Math.Clamp(Vector2.Dot(point - from, edge) / edge.LengthSquared(), 0, 1);
            if (Vector2.DistanceSquared(point, from + edge * share) < margin * margin)
                return false;
            if (from.Y > point.Y != to.Y > point.Y && point.X < from.X + edge.X * (point.Y - from.Y) / edge.Y)
                isInside = !isInside;
            from = to;
        }

        return isInside;
    }
}
