namespace Quarn.Engine;

/// <summary>Draws a mesh where its object stands, once with each of its materials.</summary>
public sealed class MeshRenderer : Renderer
{
    [Stored] private Mesh? mesh = null;

    public Mesh? Mesh { get => mesh.OrNone(); set => mesh = value; }

    public override Bounds Bounds => Mesh is { } shown ? Place(shown.Bounds, Transform.LocalToWorld) : base.Bounds;

    internal override void Collect(DrawList target)
    {
        if (Mesh is { } shown)
            target.Add(this, shown, Transform.LocalToWorld, Bounds);
    }
}
