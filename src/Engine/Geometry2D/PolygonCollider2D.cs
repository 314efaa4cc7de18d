using System.Numerics;

namespace Quarn.Engine;

/// <summary>Carries a polygon: path 0 is the outline, the others are cut out. Nothing collides with it.</summary>
[Placeholder("physics")]
public sealed class PolygonCollider2D : Component
{
    public int PathCount { get; set; }

    /// <summary>A copy.</summary>
    public Vector2[] GetPath(int index) => [];

    public void SetPath(int index, ReadOnlySpan<Vector2> points) { }

    /// <summary>With both flags, the mesh lies as the object stands in the world.</summary>
    public Mesh CreateMesh(bool useBodyPosition, bool useBodyRotation) => new();
}
