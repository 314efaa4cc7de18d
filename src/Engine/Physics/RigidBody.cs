using System.Numerics;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>
/// Lets physics move the object, with all colliders on it and below it, up to the next body. Moving the node teleports the body and keeps its
/// velocity. It is simulated while it has a collider, and always begins at rest.
/// </summary>
public sealed class RigidBody : Component
{
    [Stored] private float mass = 1;
    [Stored] private bool useGravity = true;
    [Stored] private float angularDamping = 0.005f;
    private Vector3 velocity;
    private Vector3 angularVelocity;
    private JitterBody? body;

    internal SimulatedBody? Simulated { get; private set; }

    /// <summary>The mass, which is independent of the colliders' size.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            ThrowIfDestroyed();
            mass = value > 0 && float.IsFinite(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, $"{Description}: a mass is above 0.");
            SetMass();
        }
    }

    public bool UseGravity
    {
        get => useGravity;
        set
        {
            ThrowIfDestroyed();
            if (useGravity == value)
                return;
            useGravity = value;
            if (body == null)
                return;
            body.AffectedByGravity = value;

            // Each step leaves its pull for the next one, which would set a body that rests on nothing in slow motion.
            if (!value)
                body.Data.DeltaVelocity = default;
            body.SetActivationState(true);
        }
    }

    public Vector3 Velocity
    {
        get => body?.Velocity.ToVector() ?? velocity;
        set
        {
            velocity = Finite(value);
            if (body == null)
                return;
            body.Velocity = value.ToJitter();
            body.SetActivationState(true);
        }
    }

    /// <summary>Radians in a second.</summary>
    public Vector3 AngularVelocity
    {
        get => body?.AngularVelocity.ToVector() ?? angularVelocity;
        set
        {
            angularVelocity = Finite(value);
            if (body == null)
                return;
            body.AngularVelocity = value.ToJitter();
            body.SetActivationState(true);
        }
    }

    /// <summary>The fraction of angular velocity that is lost in each step. Round things need about 0.05 to come to rest.</summary>
    public float AngularDamping
    {
        get => angularDamping;
        set
        {
            ThrowIfDestroyed();
            angularDamping = value is >= 0 and <= 1 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, $"{Description}: a share is 0 to 1.");
            SetDamping();
        }
    }

    /// <summary>It rests and costs nothing until something touches or moves it.</summary>
    public bool IsSleeping => body is { IsActive: false };

    public void AddImpulse(Vector3 impulse) => Velocity += Finite(impulse) / mass;

    internal override void FieldsRead()
    {
        if (!(mass > 0 && float.IsFinite(mass)))
            mass = 1;
        if (!(angularDamping is >= 0 and <= 1))
            angularDamping = 0.005f;
    }

    internal override void Entered()
    {
        Simulated = Physics.World.Add(this);
        using var lease = ListPool<SolidCollider>.Take(out var colliders);
        SceneObject.GetComponentsInChildren(colliders);
        foreach (var collider in colliders)
            collider.FindBody();
    }

    internal override void Left()
    {
        Physics.World.Remove(Simulated!);
        Simulated = null;
        Release();
    }

    /// <summary>The simulation begins to move the object.</summary>
    internal void Enter(JitterBody created)
    {
        body = created;
        body.AffectedByGravity = useGravity;
        body.Velocity = velocity.ToJitter();
        body.AngularVelocity = angularVelocity.ToJitter();
        SetMass();
        SetDamping();
    }

    /// <summary>The simulation no longer moves the object: whenever it begins again, the object is at rest.</summary>
    internal void Release()
    {
        body = null;
        velocity = angularVelocity = default;
    }

    /// <summary>Applies mass and inertia. Also called after each change of shape, which changes the inertia.</summary>
    internal void SetMass() => body?.SetMassInertia(mass);

    private void SetDamping()
    {
        if (body != null)
            body.Damping = (body.Damping.linear, angularDamping);
    }

    private Vector3 Finite(Vector3 value)
    {
        ThrowIfDestroyed();
        return value.IsFinite() ? value : throw new ArgumentException($"{Description}: {value} is no motion, all numbers have to be finite.");
    }
}
