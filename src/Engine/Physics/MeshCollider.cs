namespace Quarn.Engine;

/// <summary>Solid ground, which may be replaced at any time. Triangles are felt from the side that is seen only. No body carries it.</summary>
public sealed class MeshCollider : Collider
{
    [Stored] private Mesh? mesh = null;
    private Ground? ground;

    public Mesh? Mesh
    {
        get => mesh.OrNone();
        set
        {
            ThrowIfDestroyed();
            mesh = value;
        }
    }

    public override RigidBody? Body => null;

    internal override Bounds? SettledBounds => ground?.Bounds;

    internal override void Entered() => ground = Physics.World.Add(this);

    internal override void Left()
    {
        Physics.World.Remove(ground!);
        ground = null;
    }

    private protected override void ShapeChanged() => ground?.Change();
}
