using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Quarn.Engine;

/// <summary>A convex collider, which a rigid body can carry.</summary>
public abstract class SolidCollider : Collider
{
    private readonly ColliderPart part;

    private protected SolidCollider() => part = new ColliderPart(this);

    public sealed override RigidBody? Body
    {
        get
        {
            for (Transform? node = Transform; node != null; node = node.ParentNode)
            {
                if (node.Owner.GetComponent<RigidBody>() is { Enabled: true, IsEnding: false } body)
                    return body;
            }

            return null;
        }
    }

    /// <summary>The physics shape; null outside the simulation.</summary>
    internal SolidShape? Shape => part.IsInSimulation ? part.Shape : null;

    internal SimulatedBody? Home => part.Body;

    /// <summary>Whether it has moved since triggers were last checked.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>The middle of the shape in the node's space.</summary>
    internal virtual Vector3 Middle => default;

    internal sealed override Bounds? SettledBounds => part.Bounds;

    /// <summary>The shape, centred on its origin, for a node of this world scale. May return the same object each time, resized.</summary>
    internal abstract RigidBodyShape MakeForm(Vector3 scale);

    internal sealed override void Entered() => Physics.World.Add(part);

    internal sealed override void Left() => Physics.World.Remove(part);

    internal sealed override void ParentChanged() => FindBody();

    /// <summary>Looks up the collider's rigid body again, after one above it was added or removed.</summary>
    internal void FindBody()
    {
        if (IsRunning)
            Physics.World.FindBody(part);
    }

    private protected sealed override void ShapeChanged() => part.Change();

    private protected void Set(ref Vector3 field, Vector3 value)
    {
        ThrowIfDestroyed();
        if (!value.IsFinite())
            throw new ArgumentException($"{Description}: {value} describes no shape, all numbers have to be finite.");
        if (field == value)
            return;
        field = value;
        ShapeChanged();
    }

    private protected void Set(ref float field, float value)
    {
        ThrowIfDestroyed();
        if (!float.IsFinite(value))
            throw new ArgumentException($"{Description}: {value} describes no shape, all numbers have to be finite.");
        if (field == value)
            return;
        field = value;
        ShapeChanged();
    }
}
