/*
 * Holds one static body with a shape for each usable triangle of a mesh. Show rebuilds it only
 * when the mesh, its version or the world scale differs from what was built, and otherwise just
 * moves the body. Triggers are told around each change, while the body's box can still be read.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>The triangles of a mesh in the simulation.</summary>
internal sealed class GroundTriangles(PhysicsWorld world, MeshCollider collider)
{
    private JitterBody? body;
    private Mesh? mesh;
    private int version;
    private Vector3 scale;

    public IEnumerable<JitterBody> Bodies => body == null ? [] : [body];

    public void Show(Mesh newMesh, Transform node)
    {
        var newScale = node.WorldScale;
        // The limit is on the squared length, so scale changes up to 0.0001 are ignored. The
        // comparison is with the scale last built, so slow drift still adds up to a rebuild.
        if (newMesh != mesh || newMesh.Version != version || (newScale - scale).LengthSquared() > 1e-8f)
        {
            Leave();
            (mesh, version, scale) = (newMesh, newMesh.Version, newScale);
            Build();
        }

        if (body == null)
            return;
        // This call covers the box at the old place and the one after the move covers the new
        // place, so triggers at both ends check again.
        world.TellAround(collider, body);
        body.Orientation = node.Rotation.ToJitter();
        body.Position = node.Position.ToJitter();
        world.TellAround(collider, body);
    }

    /// <summary>
    /// Forgetting the mesh as well makes the next Show build again, even with the same mesh.
    /// </summary>
    public void Leave()
    {
        if (body != null)
        {
            world.TellAround(collider, body);
            world.Simulation.Remove(body);
        }

        (body, mesh) = (null, null);
    }

    /// <summary>
    /// Scale is multiplied into the points, since the body itself takes only a position and an
    /// orientation. If no triangle is left, the body stays null and Show stops there.
    /// </summary>
    private void Build()
    {
        var points = mesh!.Points.ToArray();
        for (int i = 0; i < points.Length; i++)
            points[i] *= scale;
        var triangles = TriangleMesh.Create(MemoryMarshal.Cast<Vector3, JVector>(points), mesh.Triangles, ignoreDegenerated: true);
        if (triangles.Indices.Length == 0)
            return;
        body = world.Simulation.CreateRigidBody();
        body.MotionType = MotionType.Static;
        for (int i = 0; i < triangles.Indices.Length; i++)
            body.AddShape(new GroundTriangle(collider, triangles, i), MassInertiaUpdateMode.Preserve);
    }
}
