using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>The convex hull of a mesh's points. A flat or empty mesh is replaced by its bounding box.</summary>
public sealed class ConvexCollider : SolidCollider
{
    [Stored] private Mesh? mesh = null;
    private TransformedShape? form;

    public Mesh? Mesh
    {
        get => mesh.OrNone();
        set
        {
            ThrowIfDestroyed();
            mesh = value;
            ShapeChanged();
        }
    }

    internal override RigidBodyShape MakeForm(Vector3 scale)
    {
        var hull = Physics.World.Hulls.Of(this);
        if (form?.OriginalShape != hull)
            form = new TransformedShape(hull, JVector.Zero);
        form.Transformation = new JMatrix(scale.X, 0, 0, 0, scale.Y, 0, 0, 0, scale.Z);
        return form;
    }
}
