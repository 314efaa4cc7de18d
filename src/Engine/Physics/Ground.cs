/*
 * Keeps the static bodies of one mesh collider in step with its mesh and node. The world calls
 * Settle before it steps or answers a query; that compares mesh, version and placement stamp with
 * the ones last applied, and returns if nothing differs. Otherwise a FloorMesh goes to the plates
 * and any other mesh to the triangles, while the side not in use gives up its bodies.
 */
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>A mesh collider in the simulation. Floors made of tiles keep what has not changed, other meshes are built anew.</summary>
internal sealed class Ground(PhysicsWorld world, MeshCollider collider)
{
    private readonly Transform node = collider.Transform;
    private readonly GroundTriangles triangles = new(world, collider);
    private readonly FloorPlates plates = new(world, collider);
    private Mesh? shown;
    private int version;
    private int stamp;
    private bool isChanged;

    public MeshCollider Collider => collider;

    public Bounds? Bounds
    {
        get
        {
            Bounds? all = null;
            foreach (var body in triangles.Bodies.Concat(plates.Bodies))
            {
                if (BoxOf(body) is not { } box)
                    continue;
                var bounds = Engine.Bounds.FromCorners(box.Min.ToVector(), box.Max.ToVector());
                all = all?.Encapsulate(bounds) ?? bounds;
            }

            return all;
        }
    }

    public static JBoundingBox? BoxOf(JitterBody body)
    {
        if (body.Shapes.Count == 0)
            return null;
        // Merging starts from a real shape's box, because a default box would stretch the result
        // to the world's origin.
        var box = body.Shapes[0].WorldBoundingBox;
        foreach (var shape in body.Shapes)
            JBoundingBox.CreateMerged(box, shape.WorldBoundingBox, out box);
        return box;
    }

    /// <summary>Forces a full rebuild, since old contacts have to end.</summary>
    public void Change() => isChanged = true;

    public void Settle()
    {
        var mesh = collider.Mesh;
        if (!isChanged && mesh == shown && stamp == node.PlacementStamp && (mesh == null || mesh.Version == version))
            return;
        // Leaving first empties what the triangles remember, so the Show below has to build new
        // bodies even for the same mesh and scale.
        if (isChanged)
            Leave();
        (shown, stamp, version, isChanged) = (mesh, node.PlacementStamp, mesh?.Version ?? 0, false);
        // The two checks overlap on purpose: a null mesh clears both sides, and a switch of kind
        // clears the one that held the old mesh.
        if (mesh is not FloorMesh)
            plates.Leave();
        if (mesh is null or FloorMesh)
            triangles.Leave();
        if (mesh is FloorMesh floor)
            plates.Show(floor, node);
        else if (mesh != null)
            triangles.Show(mesh, node);
    }

    public void Leave()
    {
        triangles.Leave();
        plates.Leave();
    }
}
