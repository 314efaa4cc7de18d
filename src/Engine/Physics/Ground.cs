using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>A mesh collider in the world.Simulation.</summary>
internal sealed class Ground(PhysicsWorld world, MeshCollider collider)
{
    private readonly Transform node = collider.Transform;
    private JitterBody? body;
    private Mesh? mesh;
    private Vector3 scale;
    private int version;
    private int stamp;

    public Bounds? Bounds
    {
        get
        {
            Bounds? all = null;
            if (body == null)
                return null;
            foreach (var shape in body.Shapes)
            {
                var box = Engine.Bounds.FromCorners(shape.WorldBoundingBox.Min.ToVector(), shape.WorldBoundingBox.Max.ToVector());
                all = all?.Encapsulate(box) ?? box;
            }

            return all;
        }
    }

    public void Change() => mesh = null;

    public void Settle()
    {
        bool hasMoved = stamp != node.PlacementStamp;
        if (!hasMoved && mesh == collider.Mesh && (mesh == null || mesh.Version == version))
            return;
        stamp = node.PlacementStamp;
        var newScale = node.WorldScale;
        if (mesh == null || mesh != collider.Mesh || mesh.Version != version || (newScale - scale).LengthSquared() > 1e-8f)
            Rebuild(newScale);
        else
            Place();
    }

    public void Leave()
    {
        if (body != null)
            world.Simulation.Remove(body);
        body = null;
        mesh = null;
    }

    private void Rebuild(Vector3 newScale)
    {
        Leave();
        (scale, mesh) = (newScale, collider.Mesh);
        if (mesh == null)
            return;
        version = mesh.Version;
        var points = mesh.Points.ToArray();
        for (int i = 0; i < points.Length; i++)
            points[i] *= scale;
        var triangles = TriangleMesh.Create(MemoryMarshal.Cast<Vector3, JVector>(points), mesh.Triangles, ignoreDegenerated: true);
        if (triangles.Indices.Length == 0)
            return;
        body = world.Simulation.CreateRigidBody();
        body.MotionType = MotionType.Static;
        Place();
        for (int i = 0; i < triangles.Indices.Length; i++)
            body.AddShape(new GroundTriangle(collider, triangles, i), MassInertiaUpdateMode.Preserve);
    }

    private void Place()
    {
        if (body == null)
            return;
        body.Orientation = node.Rotation.ToJitter();
        body.Position = node.Position.ToJitter();
    }
}
