/*
 * Turns the tiles that a FloorPlan has cut into points and triangles, placed by a position,
 * rotation and scale. Take swaps in new tiles and counts one use for each, so that the plan
 * doesn't recycle them while the mesh holds them; DestroySelf gives those uses back. The geometry
 * is built at the first read of Points or Triangles after a Take.
 */
using System.Buffers;
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A snapshot of a tiled floor, from when the mesh was made or last updated. Its triangles are built lazily.</summary>
internal sealed class FloorMesh(FloorPlan plan) : Mesh
{
    private FloorTile[] tiles = [];
    private int count;
    private bool isDrawn;

    public FloorPlan Plan => plan;

    public ReadOnlySpan<FloorTile> Tiles => tiles.AsSpan(0, count);

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    public Vector2 Scale { get; private set; }

    public override ReadOnlySpan<Vector3> Points
    {
        get
        {
            Draw();
            return base.Points;
        }
    }

    public override ReadOnlySpan<int> Triangles
    {
        get
        {
            Draw();
            return base.Triangles;
        }
    }

    /// <summary>Replaces the mesh's tiles and placement.</summary>
    public void Take(ReadOnlySpan<FloorTile> current, Vector3 position, Quaternion rotation, Vector2 scale)
    {
        // Tiles that stay don't drop to 0 users here, because the plan holds a use of its own for
        // each tile in its grid.
        ReleaseTiles();
        (Position, Rotation, Scale) = (position, rotation, scale);
        count = current.Length;
        // The rented array may be longer than count, which is why Tiles cuts it to length.
        tiles = ArrayPool<FloorTile>.Shared.Rent(count);
        current.CopyTo(tiles);
        foreach (var tile in current)
            tile.Users++;
        isDrawn = false;
        Changed();
    }

    internal override void DestroySelf()
    {
        ReleaseTiles();
        base.DestroySelf();
    }

    private void ReleaseTiles()
    {
        foreach (var tile in Tiles)
            plan.Release(tile);
        // Clearing keeps the pool from holding on to released tiles.
        ArrayPool<FloorTile>.Shared.Return(tiles, clearArray: true);
        (tiles, count) = ([], 0);
    }

    private void Draw()
    {
        if (isDrawn)
            return;
        isDrawn = true;
        var points = new List<Vector3>();
        var triangles = new List<int>();
        foreach (var tile in Tiles)
        {
            for (int i = 0; i < tile.Count; i++)
            {
                // Each piece becomes a fan around its first corner: four corners from index 0 give
                // 0, 2, 1 and 0, 3, 2.
                int first = points.Count;
                foreach (var point in tile[i])
                    points.Add(Position + Vector3.Transform(new Vector3(point * Scale, 0), Rotation));

                // The pieces run counter-clockwise, but the floor is seen from the side of the falling z.
                for (int corner = first + 2; corner < points.Count; corner++)
                    triangles.AddRange([first, corner, corner - 1]);
            }
        }

        Set(points.ToArray(), triangles.ToArray());
    }
}
