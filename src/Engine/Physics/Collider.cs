namespace Quarn.Engine;

[Placeholder("physics")]
public abstract class Collider : Component
{
    public bool IsTrigger { get; set; }

    public Bounds Bounds => default;

    public RigidBody? Body => null;
}
