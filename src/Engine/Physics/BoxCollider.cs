/*
 * Gives a node a box to collide with, scaled on each axis by the node's scale.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

public sealed class BoxCollider : SolidCollider
{
    [Stored] private Vector3 center = default;
    [Stored] private Vector3 size = Vector3.One;
    private BoxShape? form;

    public Vector3 Center { get => center; set => Set(ref center, value); }

    public Vector3 Size { get => size; set => Set(ref size, value); }

    internal override Vector3 Middle => center;

    internal override RigidBodyShape MakeForm(Vector3 scale)
    {
        // The shape is kept and resized, because ColliderPart.Measure takes the collider out of
        // its body whenever it gets a different one.
        form ??= new BoxShape(1);
        form.Size = new JVector(PhysicsMath.Extent(size.X * scale.X), PhysicsMath.Extent(size.Y * scale.Y), PhysicsMath.Extent(size.Z * scale.Z));
        return form;
    }
}
