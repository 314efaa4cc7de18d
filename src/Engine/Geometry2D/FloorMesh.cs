using System.Buffers;
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A floor in tiles, as it was when the mesh was made. Its triangles are made only when somebody asks for them.</summary>
internal sealed class FloorMesh : Mesh
{
    private readonly FloorTile[] tiles;
    private readonly int count;
    private bool isDrawn;

    public FloorMesh(FloorPlan plan, ReadOnlySpan<FloorTile> current)
    {
        Plan = plan;
        count = current.Length;
        tiles = ArrayPool<FloorTile>.Shared.Rent(count);
        current.CopyTo(tiles);
        foreach (var tile in current)
            tile.Users++;
    }

    public FloorPlan Plan { get; }

    public ReadOnlySpan<FloorTile> Tiles => tiles.AsSpan(0, IsDestroyed ? 0 : count);

    public required Vector3 Position { get; init; }

    public required Quaternion Rotation { get; init; }

    public required Vector2 Scale { get; init; }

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

    internal override void DestroySelf()
    {
        foreach (var tile in Tiles)
            Plan.Release(tile);
        base.DestroySelf();
        ArrayPool<FloorTile>.Shared.Return(tiles, clearArray: true);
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
