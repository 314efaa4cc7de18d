using System.Numerics;

namespace Quarn.Engine;

/// <summary>What something feels like to others. It belongs to the next body at or above it; without one it is ground that follows its node.</summary>
public abstract class Collider : Component
{
    [Stored] private bool isTrigger = false;

    private protected Collider() { }

    /// <summary>Lets everything through and tells who comes and goes.</summary>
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

    /// <summary>In the world, as the node stands now. Without extent while the collider takes no part in the simulation.</summary>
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

    /// <summary>What carries the collider; ground has none.</summary>
    public abstract RigidBody? Body { get; }

    /// <summary>The bounds in the simulation as it stands, or none outside of it.</summary>
    internal abstract Bounds? SettledBounds { get; }

    /// <summary>All colliders that are in this one or around it. One of each two is a trigger.</summary>
    internal List<Collider> Inside { get; } = [];

    /// <summary>Rises when the collider leaves the simulation.</summary>
    internal int Visit { get; set; }

    /// <summary>Something about the collider itself is different now.</summary>
    private protected abstract void ShapeChanged();
}
