/*
 * Gives the physics engine a sphere built from a stored centre and radius; MakeForm keeps one
 * shape per collider and resizes it on every call.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Quarn.Engine;

/// <summary>A sphere. Under non-uniform scale it stays round: the largest axis counts.</summary>
public sealed class SphereCollider : SolidCollider
{
    [Stored] private Vector3 center = default;
    [Stored] private float radius = 0.5f;
    private SphereShape? form;

    public Vector3 Center { get => center; set => Set(ref center, value); }

    public float Radius { get => radius; set => Set(ref radius, value); }

    internal override Vector3 Middle => center;

    internal override RigidBodyShape MakeForm(Vector3 scale)
    {
        form ??= new SphereShape();
        // Abs drops a mirrored sign: radius 0.5, Width 2 and Y -3 pass 0.5 * 3 = 1.5 to Extent.
        form.Radius = PhysicsMath.Extent(radius * MathF.Max(PhysicsMath.Width(scale), MathF.Abs(scale.Y)));
        return form;
    }
}
