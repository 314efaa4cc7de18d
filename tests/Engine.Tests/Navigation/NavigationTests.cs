/*
 * Checks baked navigation meshes, the queries on them, and agents that find their way over them.
 * Each case starts a headless host and then bakes one square floor with a round base, a wall and a
 * closed ring. Queries are compared with distances worked out from those shapes, grown by the bake
 * margin of 0.4. Agents are given goals and the host is stepped, since searches, walking and
 * obstacles take effect over frames. The second coordinate of the flat shapes is Z in the world.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Navigation;

public sealed class NavigationTests : IDisposable
{
    private static readonly Vector2[] Floor = [new(-20, -20), new(20, -20), new(20, 20), new(-20, 20)];

    // A base, a wall north of it, and a ring around (12, 12) that nobody gets into.
    private static readonly NavCircle[] Built =
    [
        new(default, 1.5f),
        .. Enumerable.Range(-3, 7).Select(i => new NavCircle(new Vector2(i * 1.5f, 6 - 0.15f * i * i), 0.8f)),
        .. Enumerable.Range(0, 12).Select(i => new NavCircle(new Vector2(12) + 3 * new Vector2(MathF.Sin(i * MathF.Tau / 12), MathF.Cos(i * MathF.Tau / 12)), 0.8f)),
    ];

    private readonly HeadlessHost host = TestHost.Start();
    /// <summary>
    /// Field initialisers run in the order they are written, so the host is already started when
    /// this object is made.
    /// </summary>
    private readonly NavMeshSurface surface = new SceneObject("level").AddComponent<NavMeshSurface>(surface => surface.Data = NavMeshData.Bake(Floor, Built, 0.4f));

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The margin puts the outer rim at 19.6 and the edge of the base at 1.5 + 0.4 = 1.9. So from Z
    /// -1 the way is 0.9, and from X -25 it is 5.4. An expected -1 means that nothing lies within
    /// the distance.
    /// </summary>
    [Theory]
    [InlineData(5, 0, -5, 1, 0)]
    [InlineData(5, 2, -5, 1, -1)] // the height counts
    [InlineData(0, 0, -1, 2, 0.9f)]
    [InlineData(0, 0, -1, 0.5f, -1)]
    [InlineData(-25, 0, 3, 10, 5.4f)]
    [InlineData(-900, 0, 3, 1000, 880.4f)]
    public void SampleGivesTheNearestPointWithinTheDistance(float x, float y, float z, float maxDistance, float expected)
    {
        var point = new Vector3(x, y, z);
        Assert.Equal(expected >= 0, NavMesh.Sample(point, maxDistance, NavMesh.AllAreas, out var nearest));
        if (expected < 0)
            return;
        Assert.Equal(expected, Vector3.Distance(point, nearest), 0.18f);
        Assert.True(surface.Data!.Contains(nearest));
    }

    [Fact]
    public void BeyondASlantedRimTheNearestPointLiesStraightAcrossFromIt()
    {
        surface.Data = NavMeshData.Bake([new(0, -10), new(10, 0), new(0, 10), new(-10, 0)], [], 0.4f);
        var point = new Vector3(16, 0, 10);
        Assert.True(NavMesh.Sample(point, 20, NavMesh.AllAreas, out var nearest));
        // The point is (16 + 10 - 10) / sqrt(2) from the slanted side, and the margin adds 0.4,
        // about 11.7 in all. The foot of that line is (8, 2), well between two corners of the
        // floor.
        Assert.Equal(16 / MathF.Sqrt(2) + 0.4f, Vector3.Distance(point, nearest), 0.18f);
    }

    [Fact]
    public void TheClosestEdgeIsFoundFromInsideAndOutside()
    {
        // One place lies outside the base and one within it, 2.1 and 0.9 from its edge at Z -1.9.
        foreach (float z in (float[])[-4, -1])
        {
            Assert.True(NavMesh.ClosestEdge(new Vector3(0, 0, z), NavMesh.AllAreas, out var edge));
            Assert.Equal(MathF.Abs(z + 1.9f), Vector3.Distance(edge, new Vector3(0, 0, z)), 0.18f);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AgentsFromAllSidesReachTheirSlidingGoalsAtTheBase(bool movesItself)
    {
        var agents = Enumerable.Range(0, 24).Select(i => AddAgent(new Vector3(MathF.Sin(i * MathF.Tau / 24), 0, MathF.Cos(i * MathF.Tau / 24)) * 12)).ToArray();
        for (int frame = 0; frame < 600; frame++)
        {
            foreach (var agent in agents)
            {
                agent.UpdatePosition = agent.UpdateRotation = movesItself;
                // The goal is worked out from the agent's present place in every frame, so it
                // slides around the base as the agent walks. At 2.09 it lies just outside the edge
                // at 1.9.
                agent.SetDestination(Vector3.Normalize(agent.Transform.Position) * 2.09f);
                if (!movesItself)
                    WalkWithSoftTurns(agent);
                Assert.True(surface.Data!.Contains(agent.Transform.Position));
            }

            host.Step();
        }

        Assert.All(agents, agent =>
        {
            Assert.InRange(agent.Transform.Position.Length(), 1.7f, 2.2f);
            Assert.Equal(default, agent.Velocity);
            // Having arrived, an agent keeps its path, now one straight piece with a start and an
            // end.
            Assert.True(agent is { HasPath: true, PathPending: false, Corners.Length: 2 });
        });
    }

    [Fact]
    public void WithoutAStoppingDistanceNothingRemainsOfTheWayOnceTheAgentStands()
    {
        var agent = AddAgent(new Vector3(0, 0, -10));
        agent.StoppingDistance = 0;
        // The way is ten frames of walking plus a rest much shorter than a frame's step. That rest
        // must not remain as distance or velocity.
        agent.SetDestination(new Vector3(10 * agent.Speed / 60 + 0.0005f, 0, -10));
        host.Step(20);
        Assert.Equal((Vector3.Zero, 0f), (agent.Velocity, agent.RemainingDistance));
    }

    [Fact]
    public void FourSearchInAFrameAndTheOthersWaitTheirTurn()
    {
        var agents = Enumerable.Range(0, 10).Select(_ => AddAgent(new Vector3(0, 0, 10))).ToList();
        agents.ForEach(agent => agent.SetDestination(new Vector3(0, 0, -5)));
        // The first four searches are done within SetDestination itself. Their way is longer than
        // the straight 15 because it leads around the wall and the base.
        Assert.Equal(agents[4..], agents.Where(agent => agent.PathPending));
        Assert.InRange(agents[0].RemainingDistance, 17, 20);

        // The destroyed agent was next in line. It must not use up a turn, so the following frame
        // serves agents 5 to 8 and only the last one still waits.
        EngineObject.DestroyNow(agents[4].SceneObject);
        host.Step();
        Assert.Equal(agents[9..], agents.Where(agent => agent.PathPending));
    }

    [Fact]
    public void ATargetInAnotherRegionStandsForTheNearestPointThatCanBeReached()
    {
        var agent = AddAgent(new Vector3(0, 0, -10));
        agent.SetDestination(new Vector3(12, 0, 12.5f));
        // The target is on free floor inside the ring, which can't be entered. The outer edge is
        // up to 4.2 from the ring's middle and the target 0.5 nearer to it, so about 3.7 remain,
        // and less in the dents between circles.
        Assert.Equal(3.6f, Vector3.Distance(agent.Corners[^1], new Vector3(12, 0, 12.5f)), 0.3f);
    }

    [Fact]
    public void ATargetTooFarToMeasureStandsForTheRim()
    {
        var agent = AddAgent(new Vector3(0, 0, 10));
        // Squaring this distance overflows to infinity, yet a nearest point on the rim must still
        // be found.
        agent.SetDestination(new Vector3(0, 0, -float.MaxValue));
        Assert.Equal(-19.6f, agent.Corners[^1].Z, 0.18f);
    }

    [Fact]
    public void AnAgentIsOnTheMeshOnlyWhileItIsSwitchedOnAndNearOne()
    {
        var agent = AddAgent(new Vector3(30, 0, 0));
        agent.SetDestination(default);
        Assert.True(agent is { IsOnNavMesh: false, HasPath: false, PathPending: false });

        // At X 20 the agent is 0.4 from the rim, near enough to count as on the mesh; at 30 it was
        // not, and its goal was dropped.
        agent.Transform.Position = new Vector3(20, 0, 0);
        agent.SetDestination(new Vector3(10, 0, 0));
        Assert.True(agent is { IsOnNavMesh: true, HasPath: true });

        agent.Enabled = false;
        agent.ResetPath();
        // Warp works on a disabled agent too and reaches from farther away: it puts the agent on
        // the rim at height 0, but the agent counts as on the mesh only once enabled.
        Assert.True(agent.Warp(new Vector3(30, 5, 0)));
        Assert.True(agent is { IsOnNavMesh: false, HasPath: false, Transform.Position: { X: < 19.8f, Y: 0 } });

        agent.Enabled = true;
        Assert.True(agent is { IsOnNavMesh: true, HasPath: false });
        surface.Data = null;
        Assert.False(agent.IsOnNavMesh);
    }

    [Fact]
    public void TheMeshIsGoneAsSoonAsItsSceneIsToUnload()
    {
        Scenes.FindSource = _ => new SceneSource("Level.scene", static () => """{"objects":[{"name":"level"}]}""", static (_, _) => null);
        Scenes.Load("Level", SceneLoadMode.Additive);
        host.Step(3);
        var roots = new List<SceneObject>();
        Scenes.All[^1].GetRoots(roots);
        // The surface moves into the loaded scene, so its mesh now ends with that scene. The query
        // after it shows that the move alone doesn't remove the mesh.
        surface.Transform.SetParent(roots[0].Transform, keepWorld: true);
        Assert.True(NavMesh.Sample(default, 10, NavMesh.AllAreas, out _));

        Scenes.Unload(Scenes.All[^1]);
        // No frame passes between the unload and this query.
        Assert.False(NavMesh.Sample(default, 10, NavMesh.AllAreas, out _));
    }

    [Fact]
    public void AnObstacleBlocksWaysWhileItStands()
    {
        var agent = AddAgent(new Vector3(-15, 0, -10));
        agent.SetDestination(new Vector3(15, 0, -10));
        var obstacle = new SceneObject("obstacle").AddComponent<NavMeshObstacle>();
        obstacle.Transform.Position = new Vector3(0, 0, -10);
        host.Step(20);
        // An obstacle changes the mesh only after it has stood still for a while, somewhere
        // between 20 and 40 frames. Until then the path stays straight, and the agent has walked
        // less than 2 of the 15 units to the obstacle.
        Assert.Equal(2, agent.Corners.Length);

        host.Step(20);
        Assert.True(agent.Corners.Length > 2);

        obstacle.Transform.Position += Vector3.UnitX;
        host.Step();
        // A distance of 0 demands that the old place itself is free again, one frame after the
        // obstacle moved.
        Assert.True(NavMesh.Sample(new Vector3(0, 0, -10), 0, NavMesh.AllAreas, out _));
    }

    [Fact]
    public void AFileGivesTheSameCellsAndACutOneIsRefused()
    {
        byte[] file = NavMeshFile.Write(surface.Data!);
        var loader = new NavMeshFile.Loader();
        var read = (NavGrid)loader.Prepare(new MemoryStream(file), "level.navmesh");
        Assert.Equal(surface.Data!.Grid.Frame, read.Frame);
        Assert.Equal(surface.Data.Grid.FreeCells(), read.FreeCells());
        // A file that lacks just its last byte must be refused instead of giving a partial grid.
        Assert.Throws<InvalidDataException>(() => loader.Prepare(new MemoryStream(file[..^1]), "level.navmesh"));
    }

    private static NavMeshAgent AddAgent(Vector3 place)
    {
        var agent = new SceneObject("agent").AddComponent<NavMeshAgent>();
        (agent.Transform.Position, agent.Speed, agent.Acceleration, agent.StoppingDistance) = (place, 2.5f, 800, 0.08f);
        return agent;
    }

    /// <summary>As a figure does that its animation moves: always forward, held on the mesh.</summary>
    private static void WalkWithSoftTurns(NavMeshAgent agent)
    {
        if (agent.Velocity == default)
            return;
        var (node, ahead) = (agent.Transform, agent.Corners[1] - agent.Transform.Position);
        // Far from a corner the figure turns by a share of the angle in each frame. Close to it
        // the turn is made at once, or the figure could circle the corner without reaching it.
        float share = ahead.Length() < 0.3f ? 1 : 8 / 60f;
        node.Rotation = Quaternion.Slerp(node.Rotation, Quaternion.CreateFromYawPitchRoll(MathF.Atan2(ahead.X, ahead.Z), 0, 0), share);
        Assert.True(NavMesh.Sample(node.Position + node.Forward * agent.Speed / 60, 1, NavMesh.AllAreas, out var next));
        // The agent no longer moves the transform, so both places are set; otherwise its own would
        // drift from the figure's.
        node.Position = agent.NextPosition = next;
    }
}
