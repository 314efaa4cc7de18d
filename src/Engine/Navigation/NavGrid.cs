using System.Numerics;

namespace Quarn.Engine;

/// <summary>A grid of free and blocked cells, with the queries on it. It is immutable: obstacles make a new one, by which agents notice them.</summary>
internal sealed class NavGrid
{
    public const int Blocked = 0;

    private const int None = -1;

    /// <summary>Query points are clamped to this distance: from much farther away all cells would seem equally near, and at last infinitely far.</summary>
    private const float Farthest = 10000;

    private readonly int[] regions;

    /// <summary>The nearest free cell of each cell, precomputed: each figure asks for the nearest point in each frame.</summary>
    private readonly int[] nearestFree;

    public NavGrid(NavFrame frame, bool[] free)
    {
        (Frame, Columns, Rows) = (frame, frame.Columns, frame.Rows);
        regions = new int[free.Length];
        nearestFree = new int[free.Length];
        NumberRegions(free);
        FindNearestFreeCells(free);
    }

    public NavFrame Frame { get; }

    public int Columns { get; }

    public int Rows { get; }

    public bool IsFree(int column, int row) => RegionOf(column, row) != Blocked;

    /// <summary>The connected region that holds the point. There is a path between any two points of one region, and none between two regions.</summary>
    public int RegionAt(Vector2 point)
    {
        var place = Frame.ToCells(point);
        return RegionOf((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
    }

    public bool[] FreeCells() => Array.ConvertAll(regions, static region => region != Blocked);

    public NavGrid Without(IEnumerable<NavCircle> circles)
    {
        bool[] free = FreeCells();
        foreach (var circle in circles)
            Frame.Block(free, circle);
        return new NavGrid(Frame, free);
    }

    public bool Sample(Vector3 point, float maxDistance, out Vector3 nearest)
    {
        nearest = point;
        if (!point.IsFinite() || Nearest(NavFrame.Flat(point)) is not { } found || Vector3.Distance(Frame.ToWorld(found), point) > maxDistance)
            return false;
        nearest = Frame.ToWorld(found);
        return true;
    }

    public bool ClosestEdge(Vector3 point, out Vector3 nearest)
    {
        var flat = NavFrame.Flat(point);
        if (RegionAt(flat) != Blocked)
            point = Frame.ToWorld(NearestIn(Blocked, flat));
        return Sample(point, float.PositiveInfinity, out nearest);
    }

    /// <summary>The nearest point of a region that exists. Everything outside the grid counts as blocked.</summary>
    public Vector2 NearestIn(int region, Vector2 point)
    {
        point = Vector2.Clamp(point, Frame.Corner - new Vector2(Farthest), Frame.Corner + new Vector2(Farthest));
        if (region != Blocked && Nearest(point) is { } near && RegionAt(near) == region)
            return near;

        // Ring by ring, until no farther one can hold anything nearer.
        var (column, row) = Frame.CellNear(point);
        var (best, least) = (point, float.PositiveInfinity);
        for (int ring = 0; ring <= Math.Max(Columns, Rows) && (ring - 1) * NavMeshData.CellSize < least; ring++)
        {
            for (int y = row - ring; y <= row + ring; y++)
            {
                int stride = Math.Abs(y - row) == ring ? 1 : 2 * ring;
                for (int x = column - ring; x <= column + ring; x += stride)
                {
                    if (RegionOf(x, y) != region)
                        continue;
                    var inside = Frame.MoveInto(x, y, point);
                    float distance = Vector2.Distance(inside, point);
                    if (distance < least)
                        (best, least) = (inside, distance);
                }
            }
        }

        return best;
    }

    /// <summary>Whether the straight line touches free cells only.</summary>
    public bool IsClear(Vector2 from, Vector2 to)
    {
        var (start, end) = (Frame.ToCells(from), Frame.ToCells(to));
        var (x, y) = ((int)MathF.Floor(start.X), (int)MathF.Floor(start.Y));
        var (lastX, lastY) = ((int)MathF.Floor(end.X), (int)MathF.Floor(end.Y));
        var (stepX, stepY) = (Math.Sign(lastX - x), Math.Sign(lastY - y));

        // As shares of the line: from one border between columns or rows to the next, and where the next one lies.
        var stride = Vector2.One / Vector2.Abs(end - start);
        float nextX = (stepX > 0 ? x + 1 - start.X : start.X - x) * stride.X;
        float nextY = (stepY > 0 ? y + 1 - start.Y : start.Y - y) * stride.Y;
        while (IsFree(x, y))
        {
            if (x == lastX && y == lastY)
                return true;
            if (y == lastY || (x != lastX && nextX < nextY))
                (x, nextX) = (x + stepX, nextX + stride.X);
            else if (x != lastX && nextX == nextY && !IsFree(x + stepX, y))
                return false;
            else
                (y, nextY) = (y + stepY, nextY + stride.Y);
        }

        return false;
    }

    private int RegionOf(int column, int row) => (uint)column < (uint)Columns && (uint)row < (uint)Rows ? regions[row * Columns + column] : Blocked;

    /// <summary>The nearest free point; null only if no cell is free.</summary>
    private Vector2? Nearest(Vector2 point)
    {
        if (RegionAt(point) != Blocked)
            return point;

        // The table speaks of the cells' middles; what is nearest to the point itself may be a neighbour's answer.
        var (column, row) = Frame.CellNear(point);
        var (best, least) = ((Vector2?)null, float.PositiveInfinity);
        Ask(column - 1, column + 1, row - 1, row + 1);

        // From outside, the shortest way enters through any cell of the sides that face the point.
        var place = Frame.ToCells(point);
        if (place.X < 0 || place.X >= Columns)
            Ask(column, column, 0, Rows - 1);
        if (place.Y < 0 || place.Y >= Rows)
            Ask(0, Columns - 1, row, row);
        return best;

        void Ask(int firstColumn, int lastColumn, int firstRow, int lastRow)
        {
            for (int y = Math.Max(firstRow, 0); y <= Math.Min(lastRow, Rows - 1); y++)
            {
                for (int x = Math.Max(firstColumn, 0); x <= Math.Min(lastColumn, Columns - 1); x++)
                {
                    int cell = nearestFree[y * Columns + x];
                    if (cell == None)
                        continue;
                    var inside = Frame.MoveInto(cell % Columns, cell / Columns, point);
                    float distance = Vector2.DistanceSquared(inside, point);
                    if (distance < least)
                        (best, least) = (inside, distance);
                }
            }
        }
    }

    private void NumberRegions(bool[] free)
    {
        var open = new Stack<int>();
        int region = Blocked;
        for (int first = 0; first < free.Length; first++)
        {
            if (!free[first] || regions[first] != Blocked)
                continue;
            region++;
            Visit(first % Columns, first / Columns);
            while (open.TryPop(out int cell))
            {
                var (row, column) = Math.DivRem(cell, Columns);
                Visit(column - 1, row);
                Visit(column + 1, row);
                Visit(column, row - 1);
                Visit(column, row + 1);
            }
        }

        void Visit(int column, int row)
        {
            int cell = row * Columns + column;
            if ((uint)column >= (uint)Columns || (uint)row >= (uint)Rows || !free[cell] || regions[cell] != Blocked)
                return;
            regions[cell] = region;
            open.Push(cell);
        }
    }

    /// <summary>Fills the table of nearest free cells: blocked cells take the best entry of their neighbours, in one sweep from each corner.</summary>
    private void FindNearestFreeCells(bool[] free)
    {
        for (int cell = 0; cell < free.Length; cell++)
            nearestFree[cell] = free[cell] ? cell : None;
        foreach (var (stepX, stepY) in (ReadOnlySpan<(int, int)>)[(1, 1), (-1, -1), (-1, 1), (1, -1)])
        {
            for (int row = stepY > 0 ? 0 : Rows - 1; (uint)row < (uint)Rows; row += stepY)
            {
                for (int column = stepX > 0 ? 0 : Columns - 1; (uint)column < (uint)Columns; column += stepX)
                {
                    if (free[row * Columns + column])
                        continue;
                    Learn(column, row, column - stepX, row);
                    Learn(column, row, column, row - stepY);
                }
            }
        }

        void Learn(int column, int row, int fromColumn, int fromRow)
        {
            if ((uint)fromColumn >= (uint)Columns || (uint)fromRow >= (uint)Rows)
                return;
            int offered = nearestFree[fromRow * Columns + fromColumn];
            ref int known = ref nearestFree[row * Columns + column];
            if (offered != None && (known == None || Distance(offered) < Distance(known)))
                known = offered;

            float Distance(int cell) => new Vector2(cell % Columns - column, cell / Columns - row).LengthSquared();
        }
    }
}
