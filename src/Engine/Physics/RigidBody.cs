using System.Numerics;

namespace Quarn.Engine;

[Placeholder("physics")]
public sealed class RigidBody : Component
{
    public float Mass { get; set; } = 1;

    public bool UseGravity { get; set; } = true;

    public Vector3 Velocity { get; set; }

    public Vector3 AngularVelocity { get; set; }

    /// <summary>The share that is lost in each step.</summary>
    public float AngularDamping { get; set; }

    public void AddImpulse(Vector3 impulse) { }
}
