/*
 * Gives a node an upright cylinder to collide with, whose height counts in full as there are no
 * caps.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Quarn.Engine;

/// <summary>A cylinder along Y.</summary>
public sealed class CylinderCollider : SolidCollider
{
    [Stored] private Vector3 center = default;
    [Stored] private float radius = 0.5f;
    [Stored] private float height = 1;
    private CylinderShape? form;

    public Vector3 Center { get => center; set => Set(ref center, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    public float Height { get => height; set => Set(ref height, value); }

    internal override Vector3 Middle => center;

    internal override RigidBodyShape MakeForm(Vector3 scale)
    {
        // The 1, 1 are overwritten below on each call; keeping the instance lets
        // ColliderPart.Measure resize the collider without taking it off its body.
        form ??= new CylinderShape(1, 1);
        form.Radius = PhysicsMath.Extent(radius * PhysicsMath.Width(scale));
        form.Height = PhysicsMath.Extent(height * scale.Y);
        return form;
    }
}
