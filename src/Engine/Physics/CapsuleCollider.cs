/*
 * Gives a node an upright capsule to collide with, resizing one kept shape to the node's scale.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Quarn.Engine;

/// <summary>A capsule along Y; the height includes its caps.</summary>
public sealed class CapsuleCollider : SolidCollider
{
    [Stored] private Vector3 center = default;
    [Stored] private float radius = 0.5f;
    [Stored] private float height = 2;
    private CapsuleShape? form;

    public Vector3 Center { get => center; set => Set(ref center, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    public float Height { get => height; set => Set(ref height, value); }

    internal override Vector3 Middle => center;

    internal override RigidBodyShape MakeForm(Vector3 scale)
    {
        form ??= new CapsuleShape();
        form.Radius = PhysicsMath.Extent(radius * PhysicsMath.Width(scale));
        // The radius must be set first, as both caps are taken off the height: height 2 with a
        // final radius of 0.5 leaves a length of 1. Caps taller than the height leave 0.
        form.Length = PhysicsMath.Extent(MathF.Max(0, MathF.Abs(height * scale.Y) - 2 * form.Radius));
        return form;
    }
}
