/*
 * Makes a floor mesh from a polygon whose first path is the outline and whose further paths are
 * the pits. The constructor sets up the outline, a stamp in the shape of a unit circle and the
 * first mesh; Move then places the stamp once per pit, copies its points into the polygon and
 * refreshes that same mesh.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine.Tests.Physics;

/// <summary>A floor at height 0 with pits in it, driven as a game does it: all paths are written one by one and the mesh is updated whenever a pit has moved.</summary>
internal sealed class PitFloor
{
    private readonly PolygonCollider2D stamp = new SceneObject("stamp").AddComponent<PolygonCollider2D>();
    private readonly List<Vector2> points = [];

    public PitFloor(params Vector2[] outline)
    {
        Polygon.PathCount = 1;
        Polygon.SetPath(0, outline);
        // Lays the polygon flat: its (x, y) becomes (x, 0, y) in the world, which is why Move puts
        // a pit's Z into the stamp's Y.
        Collider.Transform.EulerAngles = new Vector3(90, 0, 0);
        var unit = new Vector2[16];
        for (int i = 0; i < unit.Length; i++)
            unit[i] = new Vector2(MathF.Cos(i * MathF.Tau / 16), MathF.Sin(i * MathF.Tau / 16));
        stamp.PathCount = 1;
        stamp.SetPath(0, unit);
        Collider.Mesh = Polygon.CreateMesh(true, true);
    }

    public PitFloor(float halfSize) : this(new Vector2(-halfSize), new Vector2(halfSize, -halfSize), new Vector2(halfSize), new Vector2(-halfSize, halfSize)) { }

    public PolygonCollider2D Polygon { get; } = new SceneObject("floor").AddComponent<PolygonCollider2D>();

    public MeshCollider Collider { get; } = new SceneObject("floor mesh").AddComponent<MeshCollider>();

    /// <summary>All pits with place and radius.</summary>
    public void Move(params ReadOnlySpan<(float X, float Z, float Radius)> pits)
    {
        for (int i = 0; i < pits.Length; i++)
        {
            stamp.Transform.Position = new Vector3(pits[i].X, pits[i].Z, 0);
            stamp.Transform.LocalScale = new Vector3(pits[i].Radius, pits[i].Radius, 0);
            // Fetches the unit circle afresh for each pit, since the loop below overwrites the
            // list with placed points. For a pit at (3, -2) with radius 1.5 the point (1, 0)
            // becomes (4.5, -2).
            stamp.GetPath(0, points);
            for (int k = 0; k < points.Count; k++)
            {
                var placed = stamp.Transform.TransformPoint(new Vector3(points[k], 0));
                points[k] = new Vector2(placed.X, placed.Y);
            }

            // Path 0 is the outline, so pit i is path i + 1 and the count must be raised before
            // that path is set.
            Polygon.PathCount = i + 2;
            Polygon.SetPath(i + 1, CollectionsMarshal.AsSpan(points));
        }

        Polygon.UpdateMesh(Collider.Mesh!, true, true);
    }
}
