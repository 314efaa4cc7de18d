/*
 * Ties one node to one body of the physics library, in both directions. Settle carries node
 * changes into the simulation, either by placing the body again or by Reshape, which also works
 * out the centre of mass and joins the parts. After a step, MoveNode carries the body's motion
 * back to the node, and LeaveIfLost then removes what has fallen too far. The placement stamp
 * tells outside moves of the node from those made here.
 */
using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>
/// A node in the simulation: a rigid body with all its colliders, or one static collider. The simulation rotates a body about its centre of mass, so
/// it is positioned there and not at the node.
/// </summary>
internal sealed class SimulatedBody(PhysicsWorld world, Transform node, RigidBody? owner)
{
    /// <summary>A body that falls below this height leaves the simulation.</summary>
    private const float LowestHeight = -100;

    private readonly List<ColliderPart> parts = [];
    private JitterBody? body;
    /// <summary>
    /// The offset from the node to the centre of mass, before rotation but in world units: Place
    /// only rotates it and never scales it.
    /// </summary>
    private Vector3 center;
    /// <summary>
    /// Position and orientation last agreed on by node and body. MoveNode compares against them to
    /// see whether the step moved anything.
    /// </summary>
    private JVector place;
    private JQuaternion turn;
    private int stamp;
    private bool isChanged;
    private bool isLost;

    /// <summary>The index in the world's list of bodies.</summary>
    public int Index { get; set; }

    public RigidBody? Owner => owner;

    public List<ColliderPart> Parts => parts;

    /// <summary>
    /// Only marks the change; the body is created or reshaped at the next Settle, so several parts
    /// added together cost one Reshape.
    /// </summary>
    public void Add(ColliderPart part)
    {
        part.Body = this;
        part.Change();
        parts.Add(part);
        isChanged = true;
    }

    public void Remove(ColliderPart part)
    {
        part.Leave();
        part.Body = null;
        parts.Remove(part);
        isChanged = true;
        if (parts.Count == 0)
            Leave();
    }

    /// <summary>Applies to the simulation what has changed in the nodes since the last call.</summary>
    public void Settle()
    {
        bool hasMoved = stamp != node.PlacementStamp;
        if (!hasMoved && !isChanged && !HasMovedPart())
            return;
        stamp = node.PlacementStamp;
        // A lost body returns only when its node is moved to -100 or higher: from -150 to -120 it
        // stays out, to 5 it comes back. A change of parts stays marked until then.
        if (isLost && (!hasMoved || node.Position.Y < LowestHeight))
            return;
        // A lost body has left the simulation, so coming back needs Reshape to create it anew.
        bool isReshaped = isChanged || isLost;
        (isChanged, isLost) = (false, false);
        // The |= calls Fit on every part, where || would skip the rest after the first true.
        foreach (var part in parts)
            isReshaped |= part.Fit(node);
        if (isReshaped)
            Reshape();
        else if (body != null)
            Place(body);
    }

    /// <summary>Takes the node to where the simulation has moved the body.</summary>
    public void MoveNode()
    {
        if (body!.Position == place && body.Orientation == turn)
            return;
        // One NaN or infinity in any of the four values makes the whole sum non-finite, so a
        // single check is enough.
        float sum = body.Position.LengthSquared() + body.Orientation.LengthSquared() + body.Velocity.LengthSquared() + body.AngularVelocity.LengthSquared();
        if (!float.IsFinite(sum))
        {
            EngineConsole.Error($"{owner!.Description}: the simulation has lost its place. It goes back to the last one, at rest.");
            body.Velocity = body.AngularVelocity = default;
            // The node has not been written yet in this call, so it still holds the last good
            // place.
            Place(body);
            return;
        }

        (place, turn) = (body.Position, body.Orientation);
        var rotation = turn.ToQuaternion();
        node.Rotation = rotation;
        // Reverses Place: with a centre of (0, 1, 0), no rotation and the body at height 5, the
        // node goes to height 4.
        node.Position = place.ToVector() - Vector3.Transform(center, rotation);
        // Taking over the new stamp keeps the next Settle from treating this move as a teleport.
        stamp = node.PlacementStamp;
        foreach (var part in parts)
        {
            part.KeepPlace();
            world.Triggers.Moved(part.Collider);
        }

        // Only marks the body here; the world calls LeaveIfLost after all nodes have been moved.
        isLost = place.Y < LowestHeight;
    }

    public void LeaveIfLost()
    {
        if (!isLost)
            return;
        EngineConsole.Error($"{owner!.Description} fell below {LowestHeight} and leaves the simulation: nothing has caught it.");
        Leave();
    }

    /// <summary>
    /// Does nothing without a body, so it may be called repeatedly. Release also clears the owner's
    /// velocities.
    /// </summary>
    public void Leave()
    {
        if (body == null)
            return;
        foreach (var part in parts)
            world.Triggers.Forget(part.Collider);
        world.Simulation.Remove(body);
        body = null;
        owner?.Release();
    }

    private bool HasMovedPart()
    {
        foreach (var part in parts)
        {
            if (part.HasMoved)
                return true;
        }

        return false;
    }

    /// <summary>
    /// The centre is the average of the parts' middles, weighted by their shares: shares 1 at x = 0
    /// and 3 at x = 4 give x = 3. Parts that are too small leave and don't count.
    /// </summary>
    private void Reshape()
    {
        var sum = Vector3.Zero;
        float mass = 0;
        foreach (var part in parts)
        {
            if (!part.IsLargeEnough)
            {
                part.Leave();
                world.Triggers.Forget(part.Collider);
                continue;
            }

            float share = part.Measure(out var middle);
            sum += middle * share;
            mass += share;
        }

        // No part is large enough, so there is no body to keep and nothing to divide by.
        if (mass == 0)
        {
            Leave();
            return;
        }

        center = sum / mass;
        bool isNew = body == null;
        body ??= world.Simulation.CreateRigidBody();
        if (isNew)
        {
            // The world's Step finds its way from the library's active bodies back to this object
            // through the tag.
            body.Tag = this;
            if (owner == null)
                body.MotionType = MotionType.Static;
            // Places a new body before its parts join, so that they don't enter at the world's
            // origin.
            Place(body);
        }

        foreach (var part in parts)
        {
            if (part.IsLargeEnough)
                part.Join(body, center);
        }

        // Last, also where nothing has moved: it wakes all that is touched, and old contacts end.
        Place(body);
        // Comes after the parts have joined, since both calls work out the inertia from the shapes
        // on the body.
        if (isNew)
            owner?.Enter(body);
        else
            owner?.SetMass();
    }

    private void Place(JitterBody body)
    {
        var rotation = node.Rotation;
        (place, turn) = ((node.Position + Vector3.Transform(center, rotation)).ToJitter(), rotation.ToJitter());
        if (body.Orientation != turn)
            body.Orientation = turn;
        body.Position = place;
        foreach (var part in parts)
            world.Triggers.Moved(part.Collider);
    }
}
