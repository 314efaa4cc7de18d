/*
 * Cuts convex holes out of a polygon laid over a grid of squares, and keeps the result between
 * calls. Cut lays the grid anew when the outline differs, compares the new holes with the last
 * ones, and recuts the squares under those that came or went. The array whole holds the squares
 * without holes, and tiles the same squares with them, as the same object where no hole meets it.
 * Users counts the references from both arrays and from meshes; at 0 a tile goes to spareTiles and
 * may be overwritten.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// A floor in square tiles. A new cut rebuilds only the tiles whose holes have changed; the others stay the same objects, by which the physics
/// simulation sees that nothing there has changed.
/// </summary>
internal sealed class FloorPlan
{
    private const float TileSize = 4;

    private readonly PolygonCutter cutter = new();
    private readonly Stack<FloorTile> spareTiles = new();
    private readonly Stack<Hole> spareHoles = new();
    private readonly List<int> changed = [];
    private List<Hole> holes = [];
    private List<Hole> nextHoles = [];
    private Vector2[] outline = [];
    private Vector2 corner;
    private int columns;
    private int rows;
    private FloorTile[] whole = [];
    private FloorTile[] tiles = [];
    private int lastRevision;

    /// <summary>The tiles with all holes of these paths cut out, of which the first is the outline.</summary>
    public ReadOnlySpan<FloorTile> Cut(List<Vector2[]> paths, PolygonCollider2D owner)
    {
        ReadOnlySpan<Vector2> newOutline = paths.Count > 0 ? paths[0] : [];
        // Lay gets a copy, because the collider can write new corners into its existing array; a
        // kept reference would equal itself and hide the change.
        if (!newOutline.SequenceEqual(outline))
            Lay(newOutline.ToArray(), owner);
        ReadHoles(paths, owner);
        // Both directions count: a hole that has gone must be filled in again, one that has come
        // must be cut.
        MarkNews(holes, nextHoles);
        MarkNews(nextHoles, holes);
        (holes, nextHoles) = (nextHoles, holes);
        foreach (int index in changed)
            CutTile(index);
        changed.Clear();
        // This is the plan's own array, whose entries the next Cut may replace; a mesh copies
        // them.
        return tiles;
    }

    public void Release(FloorTile tile)
    {
        if (--tile.Users == 0)
            spareTiles.Push(tile);
    }

    private static bool Contains(List<Hole> list, Hole wanted)
    {
        foreach (var hole in list)
        {
            if (hole.Equals(wanted))
                return true;
        }

        return false;
    }

    private void ReadHoles(List<Vector2[]> paths, PolygonCollider2D owner)
    {
        Clear(nextHoles);
        for (int i = 1; i < paths.Count; i++)
        {
            // Openings without extent cut nothing.
            if (MathF.Abs(PolygonCutter.Area(paths[i])) < 1e-6f)
                continue;
            var hole = spareHoles.TryPop(out var used) ? used : new Hole();
            // Added before the check, so that a hole with a dent also returns to the spares at the
            // next Clear.
            nextHoles.Add(hole);
            if (!hole.Take(paths[i]))
                throw new InvalidOperationException($"{owner.Description}: path {i} has a dent. Only convex holes can be cut; write it as several paths.");
        }
    }

    private void Clear(List<Hole> list)
    {
        foreach (var hole in list)
            spareHoles.Push(hole);
        list.Clear();
    }

    private void MarkNews(List<Hole> list, List<Hole> known)
    {
        foreach (var hole in list)
        {
            if (Contains(known, hole))
                continue;
            // In units of tiles: a hole from 3 to 9 right of the corner gives 0.75 and 2.25, so
            // columns 0 to 2.
            var (first, last) = ((hole.Min - corner) / TileSize, (hole.Max - corner) / TileSize);
            for (int row = Math.Max(0, (int)first.Y); row < rows && row <= last.Y; row++)
            {
                for (int column = Math.Max(0, (int)first.X); column < columns && column <= last.X; column++)
                {
                    if (!changed.Contains(row * columns + column))
                        changed.Add(row * columns + column);
                }
            }
        }
    }

    private void CutTile(int index)
    {
        // Starts from the square without holes, since the current tile can't give back what a
        // vanished hole took.
        var (min, cut) = (corner + new Vector2(index % columns, index / columns) * TileSize, whole[index]);
        cut.Users++;
        foreach (var hole in holes)
        {
            if (hole.Max.X <= min.X || hole.Max.Y <= min.Y || hole.Min.X >= min.X + TileSize || hole.Min.Y >= min.Y + TileSize)
                continue;
            var next = NewTile();
            bool isMet = false;
            for (int i = 0; i < cut.Count; i++)
                isMet |= cutter.Subtract(cut[i], hole.Points, next);
            // If no piece was met, next is a mere copy; dropping it keeps the old object and its
            // Revision.
            Release(isMet ? cut : next);
            cut = isMet ? next : cut;
        }

        // The use counted for cut now belongs to tiles, so it isn't released here.
        Release(tiles[index]);
        tiles[index] = cut;
    }

    private FloorTile NewTile()
    {
        var tile = spareTiles.TryPop(out var used) ? used : new FloorTile();
        tile.Shorten(0);
        tile.Revision = ++lastRevision;
        tile.Users = 1;
        return tile;
    }

    private void Lay(Vector2[] newOutline, PolygonCollider2D owner)
    {
        foreach (var tile in tiles)
            Release(tile);
        foreach (var tile in whole)
            Release(tile);
        // The fresh tiles have no holes yet, so every hole has to count as new in the comparison
        // that follows.
        Clear(holes);
        outline = newOutline;
        var pieces = Triangulation.ToConvexPieces(newOutline, owner);
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in newOutline)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        corner = min;
        // Rounded up, so 10 by 6 units take 3 columns and 2 rows; squares may reach past the
        // outline.
        columns = pieces.Count == 0 ? 0 : (int)MathF.Ceiling((max.X - min.X) / TileSize);
        rows = pieces.Count == 0 ? 0 : (int)MathF.Ceiling((max.Y - min.Y) / TileSize);
        whole = new FloorTile[columns * rows];
        for (int i = 0; i < whole.Length; i++)
        {
            var near = corner + new Vector2(i % columns, i / columns) * TileSize;
            var far = near + new Vector2(TileSize);
            whole[i] = NewTile();
            foreach (var piece in pieces)
                cutter.Intersect(piece, [near, new Vector2(far.X, near.Y), far, new Vector2(near.X, far.Y)], whole[i]);
            // NewTile counted the use by whole; this one is for tiles, which starts as a shallow
            // copy.
            whole[i].Users++;
        }

        tiles = (FloorTile[])whole.Clone();
    }

    private sealed class Hole
    {
        private Vector2[] points = [];

        public ReadOnlySpan<Vector2> Points => points;

        public Vector2 Min { get; private set; }

        public Vector2 Max { get; private set; }

        /// <summary>Copies the path, wound counter-clockwise. Returns whether it is convex.</summary>
        public bool Take(ReadOnlySpan<Vector2> path)
        {
            if (points.Length != path.Length)
                points = new Vector2[path.Length];
            path.CopyTo(points);
            if (PolygonCutter.Area(points) < 0)
                Array.Reverse(points);
            // Needs at least one corner; ReadHoles has skipped paths without area.
            Min = Max = points[0];
            foreach (var point in points)
                (Min, Max) = (Vector2.Min(Min, point), Vector2.Max(Max, point));
            return Triangulation.IsConvex(points);
        }

        /// <summary>
        /// Exact, corner by corner: the same shape begun at another corner counts as a new hole and
        /// is recut.
        /// </summary>
        public bool Equals(Hole other) => Points.SequenceEqual(other.Points);
    }
}
