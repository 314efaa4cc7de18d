using Jitter2;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>All bodies and colliders of the running game. It copies the nodes' transforms into the simulation, and the simulated ones back.</summary>
internal sealed class PhysicsWorld : IDisposable
{
    private readonly List<SimulatedBody> bodies = [];
    private readonly List<ColliderPart> newcomers = [];
    private readonly List<Ground> grounds = [];
    private readonly List<SimulatedBody> moving = [];

    public PhysicsWorld()
    {
        Simulation.BroadPhaseFilter = new SolidPairs();
        Queries = new PhysicsQueries(this, Simulation.DynamicTree);
        Triggers = new TriggerEvents(Simulation.DynamicTree);
    }

    /// <summary>The physics library's world. Single-threaded and deterministic: two runs of one game are equal to the last digit.</summary>
    public World Simulation { get; } = new() { SolveMode = SolveMode.Deterministic };

    public HullStore Hulls { get; } = new();

    public TriggerEvents Triggers { get; }

    public PhysicsQueries Queries { get; }

    public void Add(ColliderPart part) => newcomers.Add(part);

    public void Remove(ColliderPart part)
    {
        Triggers.Forget(part.Collider);
        if (part.Body is { } body)
            Detach(part, body);
        else
            newcomers.Remove(part);
    }

    /// <summary>Reassigns the part to its body at the next <see cref="Settle"/>: until then, there may be more changes.</summary>
    public void FindBody(ColliderPart part)
    {
        if (part.Body is not { } body || body.Owner == part.Collider.Body)
            return;
        Detach(part, body);
        newcomers.Add(part);
    }

    public SimulatedBody Add(RigidBody owner) => Add(new SimulatedBody(this, owner.Transform, owner));

    public void Remove(SimulatedBody body)
    {
        // What it leaves behind is ground from now on, or leaves itself in a moment.
        for (int i = body.Parts.Count - 1; i >= 0; i--)
        {
            newcomers.Add(body.Parts[i]);
            body.Remove(body.Parts[i]);
        }

        var last = bodies[^1];
        bodies[body.Index] = last;
        last.Index = body.Index;
        bodies.RemoveAt(bodies.Count - 1);
    }

    public Ground Add(MeshCollider collider)
    {
        var ground = new Ground(this, collider);
        grounds.Add(ground);
        return ground;
    }

    public void Remove(Ground ground)
    {
        Triggers.Forget(ground.Collider);
        ground.Leave();
        grounds.Remove(ground);
    }

    public void TriggerSwitched(Collider collider)
    {
        Settle();
        if (collider.SettledBounds is { } bounds)
            Triggers.Switched(collider, new JBoundingBox(bounds.Min.ToJitter(), bounds.Max.ToJitter()));
    }

    /// <summary>Makes the triggers near this body check their overlaps again. Called before and after the ground changes there.</summary>
    public void TellAround(MeshCollider ground, JitterBody body)
    {
        if (Ground.BoxOf(body) is { } box)
            Triggers.GroundChanged(ground, box);
    }

    /// <summary>Brings the simulation up to date with all nodes.</summary>
    public void Settle()
    {
        foreach (var part in newcomers)
        {
            var home = part.Collider.Body?.Simulated ?? Add(new SimulatedBody(this, part.Collider.Transform, null));
            home.Add(part);
        }

        newcomers.Clear();
        foreach (var body in bodies)
            body.Settle();
        foreach (var ground in grounds)
            ground.Settle();
    }

    public void Step()
    {
        Settle();
        Simulation.Step(Time.FixedDeltaTime, multiThread: false);
        moving.Clear();
        foreach (var body in Simulation.RigidBodies.Active)
        {
            if (body.Tag is SimulatedBody { Owner: not null } moved)
                moving.Add(moved);
        }

        foreach (var body in moving)
            body.MoveNode();
        foreach (var body in moving)
            body.LeaveIfLost();
    }

    public void Dispose() => Simulation.Dispose();

    private SimulatedBody Add(SimulatedBody body)
    {
        body.Index = bodies.Count;
        bodies.Add(body);
        return body;
    }

    private void Detach(ColliderPart part, SimulatedBody body)
    {
        body.Remove(part);
        if (body.Owner == null)
            Remove(body);
    }
}
