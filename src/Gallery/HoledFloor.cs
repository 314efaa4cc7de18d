/*
 * Keeps a flat collider whose mesh is cut from a 2D polygon with two paths: the square outline,
 * set once, and the opening, which Open rewrites before it rebuilds the same mesh.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A square floor at height 0 that things can fall through, at one opening.</summary>
internal sealed class HoledFloor
{
    private readonly PolygonCollider2D polygon = new SceneObject("Floor outline").AddComponent<PolygonCollider2D>();
    private readonly Vector2[] unit = PlateMesh.Polygon(16, 1);
    private readonly Vector2[] opening = new Vector2[16];

    public HoledFloor(float halfSize)
    {
        Collider.Transform.EulerAngles = new Vector3(90, 0, 0);
        polygon.PathCount = 2;
        polygon.SetPath(0, PlateMesh.Box(2 * halfSize, 2 * halfSize));
        Collider.Mesh = polygon.CreateMesh(useBodyPosition: true, useBodyRotation: true);
    }

    public MeshCollider Collider { get; } = new SceneObject("Floor").AddComponent<MeshCollider>();

    /// <summary>
    /// Only X and Z of the place count. The opening is path 1 on each call, so a new call moves the
    /// one hole instead of adding another.
    /// </summary>
    public void Open(Vector3 place, float radius)
    {
        for (int i = 0; i < unit.Length; i++)
            opening[i] = new Vector2(place.X, place.Z) + unit[i] * radius;
        polygon.SetPath(1, opening);
        polygon.UpdateMesh(Collider.Mesh!, useBodyPosition: true, useBodyRotation: true);
    }
}
