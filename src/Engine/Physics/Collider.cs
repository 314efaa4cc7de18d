using System.Numerics;

namespace Quarn.Engine;

/// <summary>A collision shape. It belongs to the nearest rigid body at or above it; without one it is static ground that follows its node.</summary>
public abstract class Collider : Component
{
    [Stored] private bool isTrigger = false;

    private protected Collider() { }

    /// <summary>A trigger blocks nothing, and reports the colliders that enter and leave it.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set
        {
            ThrowIfDestroyed();
            if (isTrigger == value)
                return;
            isTrigger = value;
            ShapeChanged();
            if (IsRunning)
                Physics.World.TriggerSwitched(this);
        }
    }

    /// <summary>The world-space bounding box, as the node stands now. Of size 0 while the collider takes no part in the simulation.</summary>
    public Bounds Bounds
    {
        get
        {
            var nowhere = new Bounds(Transform.Position, default);
            if (!IsRunning)
                return nowhere;
            Physics.World.Settle();
            return SettledBounds ?? nowhere;
        }
    }

    /// <summary>The rigid body that the collider belongs to; null for static ground.</summary>
    public abstract RigidBody? Body { get; }

    /// <summary>The bounds in the simulation as it stands, or null outside of it.</summary>
    internal abstract Bounds? SettledBounds { get; }

    /// <summary>The colliders that overlap this one. In each such pair, at least one is a trigger.</summary>
    internal List<Collider> Inside { get; } = [];

    /// <summary>Rises when the collider leaves the simulation.</summary>
    internal int Visit { get; set; }

    /// <summary>Called when a property of the collider itself has changed.</summary>
    private protected abstract void ShapeChanged();
}
