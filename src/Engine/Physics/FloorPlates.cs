/*
 * Mirrors the tiles of a floor mesh as static bodies made of convex plates. Show compares each
 * tile's revision with the one last built and rebuilds only those that differ. A new plan, tile
 * count or placement discards all bodies first, since bodies get their place only on creation and
 * plates hold scaled corners.
 */
using System.Numerics;
using Jitter2.Dynamics;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>
/// A tiled floor in the simulation. Each tile is a body of its own, so that a hole wakes nothing but what lies on the tiles that it cuts.
/// </summary>
internal sealed class FloorPlates(PhysicsWorld world, MeshCollider collider)
{
    private readonly Stack<FloorPlate> spare = new();
    private (JitterBody? Body, int Revision)[] tiles = [];
    private FloorPlan? plan;
    private Vector3 position;
    private Quaternion rotation;
    private Vector2 scale;

    public IEnumerable<JitterBody> Bodies => tiles.Select(static tile => tile.Body).OfType<JitterBody>();

    public void Show(FloorMesh mesh, Transform node)
    {
        var worldScale = node.WorldScale;
        var place = (node.TransformPoint(mesh.Position), node.Rotation * mesh.Rotation, mesh.Scale * new Vector2(worldScale.X, worldScale.Y));
        if (mesh.Plan != plan || tiles.Length != mesh.Tiles.Length || place != (position, rotation, scale))
        {
            Leave();
            plan = mesh.Plan;
            (position, rotation, scale) = place;
            tiles = new (JitterBody?, int)[mesh.Tiles.Length];
        }

        for (int i = 0; i < tiles.Length; i++)
        {
            // New entries start at revision 0 without a body, so a source tile at revision 0 gets
            // none.
            if (tiles[i].Revision != mesh.Tiles[i].Revision)
                Replace(ref tiles[i], mesh.Tiles[i]);
        }
    }

    public void Leave()
    {
        foreach (var (body, _) in tiles)
        {
            if (body == null)
                continue;
            world.TellAround(collider, body);
            world.Simulation.Remove(body);
        }

        // With no tiles left, the next Show of a mesh that has some builds them anew.
        tiles = [];
    }

    private void Replace(ref (JitterBody? Body, int Revision) tile, FloorTile source)
    {
        var body = tile.Body ??= Create();
        tile.Revision = source.Revision;
        world.TellAround(collider, body);
        // Runs backwards because each removal shortens the list.
        for (int i = body.Shapes.Count - 1; i >= 0; i--)
        {
            var plate = (FloorPlate)body.Shapes[i];
            body.RemoveShape(plate, MassInertiaUpdateMode.Preserve);
            // Only plates already off their body may go here, as Take must not reshape one in use.
            spare.Push(plate);
        }

        for (int i = 0; i < source.Count; i++)
        {
            var plate = spare.TryPop(out var used) ? used : new FloorPlate(collider);
            plate.Take(source[i], scale);
            body.AddShape(plate, MassInertiaUpdateMode.Preserve);
        }

        // Told a second time because the body now has its new plates; the first call still saw the
        // old ones.
        world.TellAround(collider, body);
    }

    private JitterBody Create()
    {
        var body = world.Simulation.CreateRigidBody();
        body.MotionType = MotionType.Static;
        body.Orientation = rotation.ToJitter();
        body.Position = position.ToJitter();
        return body;
    }
}
