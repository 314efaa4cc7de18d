using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>A physics shape that knows its collider.</summary>
internal interface IColliderShape
{
    Collider Collider { get; }
}

/// <summary>The physics shape of a convex collider, positioned on its body.</summary>
internal sealed class SolidShape(Collider collider, RigidBodyShape form) : TransformedShape(form, JVector.Zero), IColliderShape
{
    public Collider Collider => collider;
}

/// <summary>The physics shape of one triangle of a mesh collider.</summary>
internal sealed class GroundTriangle(Collider collider, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IColliderShape
{
    public Collider Collider => collider;

    /// <summary>Like the library's ray cast, but the edges belong to the triangle: no ray slips between two of them.</summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var corners = Mesh.Indices[Index];
        JVector a = Mesh.Vertices[corners.IndexA], b = Mesh.Vertices[corners.IndexB], c = Mesh.Vertices[corners.IndexC];
        normal = corners.Normal;
        float speed = -JVector.Dot(normal, direction);
        lambda = JVector.Dot(normal, origin - a) / speed;
        if (speed <= 0 || !(lambda >= 0))
            return false;
        var point = origin + direction * lambda;
        return IsInside(a, b, point, normal) && IsInside(b, c, point, normal) && IsInside(c, a, point, normal);
    }

    private static bool IsInside(JVector from, JVector to, JVector point, JVector normal) =>
        JVector.Dot(JVector.Cross(to - from, point - from), normal) >= -1e-6f * (to - from).LengthSquared();
}
