namespace Quarn.Engine;

/// <summary>
/// A static collider of a mesh's triangles; the mesh may be replaced at any time. Only front faces collide, and it belongs to no rigid body.
/// </summary>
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
