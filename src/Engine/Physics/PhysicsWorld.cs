using Jitter2;

namespace Quarn.Engine;

/// <summary>All bodies and colliders of the running game. It learns from the nodes where they stand, and tells them where they have fallen to.</summary>
internal sealed class PhysicsWorld : IDisposable
{
    // One thread and a fixed order: two runs of one game are equal to the last digit.
    private readonly World simulation = new() { SolveMode = SolveMode.Deterministic };

    private readonly List<SimulatedBody> bodies = [];
    private readonly List<ColliderPart> newcomers = [];
    private readonly List<Ground> grounds = [];
    private readonly List<SimulatedBody> moving = [];

    public PhysicsWorld()
    {
        simulation.BroadPhaseFilter = new SolidPairs();
        Hulls = new HullStore();
        Queries = new PhysicsQueries(this, simulation.DynamicTree);
    }

    public HullStore Hulls { get; }

    public PhysicsQueries Queries { get; }

    public void Add(ColliderPart part) => newcomers.Add(part);

    public void Remove(ColliderPart part)
    {
        if (part.Body is { } body)
            Detach(part, body);
        else
            newcomers.Remove(part);
    }

    /// <summary>Looks for the part's body anew at the next occasion: until then, there may be more changes.</summary>
    public void FindBody(ColliderPart part)
    {
        if (part.Body is not { } body)
            return;
        Detach(part, body);
        newcomers.Add(part);
    }

    public SimulatedBody Add(RigidBody owner) => Add(new SimulatedBody(simulation, owner.Transform, owner));

    public void Remove(SimulatedBody body)
    {
        body.Leave();
        var last = bodies[^1];
        bodies[body.Index] = last;
        last.Index = body.Index;
        bodies.RemoveAt(bodies.Count - 1);
    }

    public Ground Add(MeshCollider collider)
    {
        var ground = new Ground(simulation, collider);
        grounds.Add(ground);
        return ground;
    }

    public void Remove(Ground ground)
    {
        ground.Leave();
        grounds.Remove(ground);
    }

    /// <summary>Brings the simulation up to date with all nodes.</summary>
    public void Settle()
    {
        foreach (var part in newcomers)
        {
            var home = part.Collider.Body?.Simulated ?? Add(new SimulatedBody(simulation, part.Collider.Transform, null));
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
        simulation.Step(Time.FixedDeltaTime, multiThread: false);
        moving.Clear();
        foreach (var body in simulation.RigidBodies.Active)
        {
            if (body.Tag is SimulatedBody { Owner: not null } moved)
                moving.Add(moved);
        }

        foreach (var body in moving)
            body.MoveNode();
        foreach (var body in moving)
            body.LeaveIfLost();
    }

    public void Dispose() => simulation.Dispose();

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
