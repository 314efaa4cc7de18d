using System.Numerics;

namespace Quarn.Engine;

[Placeholder("physics")]
public sealed class BoxCollider : Collider
{
    public Vector3 Center { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;
}

[Placeholder("physics")]
public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;
}

/// <summary>A cylinder along Y.</summary>
[Placeholder("physics")]
public sealed class CylinderCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;

    public float Height { get; set; } = 1;
}

/// <summary>A capsule along Y; the height includes its caps.</summary>
[Placeholder("physics")]
public sealed class CapsuleCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;

    public float Height { get; set; } = 2;
}

/// <summary>The hull of the mesh's points.</summary>
[Placeholder("physics")]
public sealed class ConvexCollider : Collider
{
    public Mesh? Mesh { get; set; }
}

/// <summary>Solid ground, which may be replaced at any time.</summary>
[Placeholder("physics")]
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }
}
