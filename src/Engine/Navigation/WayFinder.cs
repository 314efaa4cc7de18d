using System.Numerics;

namespace Quarn.Engine;

/// <summary>A* path finding over the eight neighbours of each cell, smoothed by line of sight. It reuses its buffers from one search to the next.</summary>
internal sealed class WayFinder
{
    private const int Straight = 100;
    private const int Diagonal = 141;

    /// <summary>The least fraction of its speed that a figure keeps while it slides along a wall: just enough not to count as held up.</summary>
    private const float LeastSlide = 0.42f;

    private readonly PriorityQueue<int, long> open = new();
    private readonly List<int> cells = [];
    private Visit[] visits = [];
    private int search;

    /// <summary>Adds the corners after the start, the goal as the last. Both points have to lie in one region.</summary>
    /// <param name="slides">The figure is held on the mesh and slides along walls, so its first leg may graze one.</param>
    public void Find(NavGrid grid, Vector2 start, Vector2 goal, bool slides, List<Vector3> corners)
    {
        FindCells(grid, grid.Frame.CellNear(start), grid.Frame.CellNear(goal));
        var (from, previous) = (start, start);
        for (int i = cells.Count - 1; i >= -1; i--)
        {
            var next = i >= 0 ? grid.Frame.MiddleOf(cells[i]) : goal;
            if (!grid.IsClear(from, next))
            {
                // The cell beside the start is no corner for a figure that slides past it: it would snap round to its middle, and back.
                if (slides && i == cells.Count - 3)
                {
                    i = FarthestToSlideTo(grid, start);
                    previous = next = grid.Frame.MiddleOf(cells[i]);
                }

                corners.Add(grid.Frame.ToWorld(previous));
                from = previous;
            }

            previous = next;
        }

        corners.Add(grid.Frame.ToWorld(goal));
    }

    /// <summary>The index of the last cell that is in sight of the way's second, and not so squarely behind the wall that a figure would stick.</summary>
    private int FarthestToSlideTo(NavGrid grid, Vector2 start)
    {
        var second = grid.Frame.MiddleOf(cells[^2]);
        var alongWall = Vector2.Normalize(second - grid.Frame.MiddleOf(cells[^1]));
        int i = cells.Count - 3;
        while (i > 0 && CanSlideTo(grid.Frame.MiddleOf(cells[i - 1])))
            i--;
        return i;

        bool CanSlideTo(Vector2 place) => grid.IsClear(second, place) && Vector2.Dot(Vector2.Normalize(place - start), alongWall) >= LeastSlide;
    }

    /// <summary>Leaves the cells of the way in the list, the goal first.</summary>
    private void FindCells(NavGrid grid, (int Column, int Row) start, (int Column, int Row) goal)
    {
        if (visits.Length < grid.Frame.Count)
            visits = new Visit[grid.Frame.Count];
        search++;
        open.Clear();
        cells.Clear();
        int last = goal.Row * grid.Columns + goal.Column;
        Offer(start.Column, start.Row, 0, -1);
        while (open.TryDequeue(out int cell, out _) && cell != last)
        {
            if (visits[cell].IsClosed)
                continue;
            visits[cell].IsClosed = true;
            var (row, column) = Math.DivRem(cell, grid.Columns);
            for (int y = row - 1; y <= row + 1; y++)
            {
                for (int x = column - 1; x <= column + 1; x++)
                {
                    // The two cells beside a diagonal step have to be free, too.
                    if (grid.IsFree(x, y) && grid.IsFree(x, row) && grid.IsFree(column, y))
                        Offer(x, y, visits[cell].Cost + (x != column && y != row ? Diagonal : Straight), cell);
                }
            }
        }

        for (int cell = last; cell >= 0; cell = visits[cell].From)
            cells.Add(cell);

        void Offer(int column, int row, int cost, int from)
        {
            int cell = row * grid.Columns + column;
            if (visits[cell].Search == search && visits[cell].Cost <= cost)
                return;
            visits[cell] = new Visit { Search = search, Cost = cost, From = from };
            var (across, along) = (Math.Abs(goal.Column - column), Math.Abs(goal.Row - row));
            int rest = Straight * Math.Max(across, along) + (Diagonal - Straight) * Math.Min(across, along);

            // On open ground many ways are equally long: going on with the one that has come farthest spares all the others.
            open.Enqueue(cell, (long)(cost + rest) << 32 | (uint)rest);
        }
    }

    private struct Visit
    {
        public int Search;
        public int Cost;
        public int From;
        public bool IsClosed;
    }
}
