using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>
/// Tracks the overlapping pairs of colliders of which at least one is a trigger, and calls OnTriggerEnter and OnTriggerExit. Only colliders that have
/// moved are checked.
/// </summary>
internal sealed class TriggerEvents(DynamicTree tree)
{
    /// <summary>A collider within this distance has not left yet; else things that rest or walk on a trigger would enter and leave all the time.</summary>
    private const float Touch = 0.01f;

    private readonly List<SolidCollider> moved = [];
    private readonly List<Meeting> meetings = [];
    private readonly List<IDynamicTreeProxy> candidates = [];
    private readonly List<IDynamicTreeProxy> pieces = [];

    public void Moved(SolidCollider collider)
    {
        if (collider.HasMoved)
            return;
        collider.HasMoved = true;
        moved.Add(collider);
    }

    /// <summary>The ground has changed in this box: the colliders there are checked again.</summary>
    public void GroundChanged(MeshCollider ground, in JBoundingBox box)
    {
        tree.Query(candidates, box);
        foreach (var candidate in candidates)
        {
            if (((IColliderShape)candidate).Collider is SolidCollider near && (near.IsTrigger || ground.IsTrigger))
                Moved(near);
        }

        candidates.Clear();
    }

    /// <summary>Drops the overlaps of a collider that leaves the simulation. No exit is reported, and when it comes back it enters everything anew.</summary>
    public void Forget(Collider collider)
    {
        collider.Visit++;
        foreach (var other in collider.Inside)
            other.Inside.Remove(collider);
        collider.Inside.Clear();
    }

    /// <summary>Handles a change of IsTrigger. What the collider touches at that moment causes no enter or exit callback.</summary>
    public void Switched(Collider collider, in JBoundingBox box)
    {
        if (!collider.IsTrigger)
        {
            for (int i = collider.Inside.Count - 1; i >= 0; i--)
            {
                if (!collider.Inside[i].IsTrigger)
                    Part(collider, collider.Inside[i]);
            }

            return;
        }

        tree.Query(candidates, box);
        foreach (var candidate in candidates)
        {
            var other = ((IColliderShape)candidate).Collider;
            if (CanMeet(collider, other) && !other.IsTrigger && AreTouching(collider, other))
                Join(collider, other);
        }

        candidates.Clear();
    }

    /// <summary>Finds all changes since the last call first, and then raises the callbacks, which may change or destroy anything.</summary>
    public void Run()
    {
        foreach (var collider in moved)
        {
            collider.HasMoved = false;
            if (collider.Shape is not { } shape)
                continue;
            FindExits(collider);
            FindEntries(collider, shape);
        }

        moved.Clear();
        meetings.StableSort(static (a, b) => a.CompareTo(b));
        foreach (var meeting in meetings)
        {
            Tell(meeting, meeting.Older, meeting.Younger);
            Tell(meeting, meeting.Younger, meeting.Older);
        }

        meetings.Clear();
    }

    private static void Tell(in Meeting meeting, Collider listener, Collider other)
    {
        if (!meeting.IsValid)
            return;
        using var lease = ListPool<Component>.Take(out var components);
        components.AddRange(listener.Owner.Components);
        foreach (var component in components)
        {
            if (!meeting.IsValid)
                return;
            if (!component.IsRunning || !component.Traits.Has(meeting.IsEntry ? ComponentCallbacks.OnTriggerEnter : ComponentCallbacks.OnTriggerExit))
                continue;
            try
            {
                if (meeting.IsEntry)
                    component.OnTriggerEnter(other);
                else
                    component.OnTriggerExit(other);
            }
            catch (Exception exception)
            {
                EngineConsole.Exception(exception, component);
            }
        }
    }

    private void FindExits(Collider collider)
    {
        for (int i = collider.Inside.Count - 1; i >= 0; i--)
        {
            var other = collider.Inside[i];
            if (AreTouching(collider, other))
                continue;
            Part(collider, other);
            meetings.Add(new Meeting(collider, other, false));
        }
    }

    private void FindEntries(Collider collider, SolidShape shape)
    {
        tree.Query(candidates, shape.WorldBoundingBox);
        foreach (var candidate in candidates)
        {
            var other = ((IColliderShape)candidate).Collider;
            if ((!collider.IsTrigger && !other.IsTrigger) || !CanMeet(collider, other) || !Overlap(shape, (RigidBodyShape)candidate))
                continue;
            Join(collider, other);
            meetings.Add(new Meeting(collider, other, true));
        }

        candidates.Clear();
    }

    private static bool CanMeet(Collider a, Collider b) =>
        a.Owner != b.Owner && !AreInside(a, b) && !(a is SolidCollider { Home: { } home } && b is SolidCollider other && other.Home == home);

    // The level's large volumes hold hundreds, what is in them is in a few.
    private static bool AreInside(Collider a, Collider b) => a.Inside.Count < b.Inside.Count ? a.Inside.Contains(b) : b.Inside.Contains(a);

    private static void Join(Collider a, Collider b)
    {
        a.Inside.Add(b);
        b.Inside.Add(a);
    }

    private static void Part(Collider a, Collider b)
    {
        a.Inside.Remove(b);
        b.Inside.Remove(a);
    }

    private static bool Overlap(RigidBodyShape a, RigidBodyShape b)
    {
        var (bodyA, bodyB) = (a.RigidBody!, b.RigidBody!);
        return NarrowPhase.Overlap(a, b, bodyA.Orientation, bodyB.Orientation, bodyA.Position, bodyB.Position);
    }

    private static bool AreTouching(RigidBodyShape a, RigidBodyShape b)
    {
        var (bodyA, bodyB) = (a.RigidBody!, b.RigidBody!);
        return !JBoundingBox.Disjoint(Widen(a.WorldBoundingBox), b.WorldBoundingBox)
            && (!NarrowPhase.Distance(a, b, bodyA.Orientation, bodyB.Orientation, bodyA.Position, bodyB.Position, out _, out _, out _, out float distance)
                || distance <= Touch);
    }

    private static JBoundingBox Widen(in JBoundingBox box) => new(box.Min - new JVector(Touch), box.Max + new JVector(Touch));

    private bool AreTouching(Collider a, Collider b) => (a, b) switch
    {
        (SolidCollider { Shape: { } first }, SolidCollider { Shape: { } second }) => AreTouching(first, second),
        (SolidCollider { Shape: { } shape }, _) => IsTouchingGround(shape, b),
        (_, SolidCollider { Shape: { } shape }) => IsTouchingGround(shape, a),
        _ => false,
    };

    private bool IsTouchingGround(SolidShape shape, Collider ground)
    {
        bool isTouching = false;
        tree.Query(pieces, Widen(shape.WorldBoundingBox));
        foreach (var piece in pieces)
            isTouching = isTouching || (((IColliderShape)piece).Collider == ground && AreTouching(shape, (RigidBodyShape)piece));
        pieces.Clear();
        return isTouching;
    }

    private readonly struct Meeting(Collider a, Collider b, bool isEntry)
    {
        private readonly int visits = a.Visit + b.Visit;

        public Collider Older { get; } = a.InstanceId < b.InstanceId ? a : b;

        public Collider Younger { get; } = a.InstanceId < b.InstanceId ? b : a;

        public bool IsEntry => isEntry;

        /// <summary>Neither has left the simulation since, not even for a moment.</summary>
        public bool IsValid => Older.Visit + Younger.Visit == visits;

        public int CompareTo(in Meeting other) =>
            isEntry != other.IsEntry ? isEntry.CompareTo(other.IsEntry)
            : Older != other.Older ? Older.InstanceId.CompareTo(other.Older.InstanceId)
            : Younger.InstanceId.CompareTo(other.Younger.InstanceId);
    }
}
