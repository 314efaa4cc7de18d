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

    private protected abstract Bounds? SettledBounds { get; }

    /// <summary>Something about the collider itself is different now.</summary>
    private protected abstract void ShapeChanged();
}
