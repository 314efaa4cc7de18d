/*
 * Drops cubes, capsules and crowds onto a PitFloor and checks which of them fall, which stay
 * asleep and whether anything is thrown up. The tests let things settle first, then call Move and
 * Step in turn, since a moved pit takes effect through the step that follows. A height well below
 * 0 means fallen. Helpers that run more than once within a test destroy their boxes and floor
 * collider at the end, because the host is shared by the runs.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

/// <summary>What falls into a pit and what does not: levels and enemies are made with these limits in mind.</summary>
public sealed class PitTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The pit is 2 wide. A side of 1.3 has a diagonal of 1.84 and fits, while 1.5 has one of 2.12
    /// and does not; the turn must make no difference.
    /// </summary>
    [Theory]
    [InlineData(1.3f, 0, true)]
    [InlineData(1.3f, 45, true)]
    [InlineData(1.5f, 0, false)]
    [InlineData(1.5f, 45, false)]
    public void ACubeFallsIntoAStandingPitIfItsDiagonalFits(float side, float turn, bool falls)
    {
        var floor = new PitFloor(10);
        var cube = Pieces.AddBox(new Vector3(0, side / 2, 0), side);
        cube.Transform.EulerAngles = new Vector3(0, turn, 0);
        floor.Move((0, 0, 1));
        host.Step(120);
        Assert.Equal(falls, cube.Transform.Position.Y < -2);
        // Together with the line above this excludes a cube that hangs in the opening: it is
        // either far below or still at its resting height.
        Assert.Equal(!falls, cube.Transform.Position.Y > side / 2 - 0.05f);
    }

    /// <summary>Speeds grow with the square root of the size, as falling does.</summary>
    [Theory]
    [InlineData(0.5f, 5, 9)]
    [InlineData(1, 3, 7)]
    [InlineData(1.2f, 3, 6)]
    public void ACubeFallsIntoAPassingPitUnlessThatIsTooFast(float sideToRadius, float slow, float fast)
    {
        // With radius 3 and a slow speed of 3, the pit passes at 3 · 1.73 = 5.2, and cube and pit
        // are three times as large.
        foreach (float radius in new[] { 1f, 3 })
        {
            Assert.True(FallsWhilePassing(radius, sideToRadius * radius, slow * MathF.Sqrt(radius)), $"radius {radius}, slow");
            Assert.False(FallsWhilePassing(radius, sideToRadius * radius, fast * MathF.Sqrt(radius)), $"radius {radius}, fast");
        }
    }

    /// <summary>Caught where it touches the opening's edge, with one push towards the middle and one upwards.</summary>
    [Fact]
    public void AnEnemyCaughtAtTheRimFallsFromEachSide()
    {
        const float size = 0.8f;
        for (int i = 0; i < 12; i++)
        {
            // Pits stand 8 apart in rows of four, so number 5 is at (-4, 0). The array of pits
            // below repeats this formula and has to stay in step with it.
            var middle = new Vector3(i % 4 * 8 - 12, 0, i / 4 * 8 - 8);
            var side = Vector3.Transform(Vector3.UnitX, Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.Tau / 12));
            var node = new SceneObject($"enemy {i}");
            (node.Transform.Position, node.Transform.LocalScale) = (middle + side * (1 + 0.5f * size), new Vector3(size));
            node.AddComponent<RigidBody>().AddImpulse(Vector3.UnitY - side);
            // Scaled by 0.8, the centre is at 0.84 and half the height is 0.8, so the feet begin
            // 0.04 above the floor.
            node.AddComponent<CapsuleCollider>().Center = new Vector3(0, 1.05f, 0);
        }

        var pits = Enumerable.Range(0, 12).Select(i => (i % 4 * 8 - 12f, i / 4 * 8 - 8f, 1f)).ToArray();
        new PitFloor(20).Move(pits);
        host.Step(240);
        Assert.All(Bodies(), body => Assert.True(body.Transform.Position.Y < -1, $"{body.Name} is at {body.Transform.Position}"));
    }

    /// <summary>The costliest fault and one that no picture shows: a floor that is new in each step keeps everything awake.</summary>
    [Fact]
    public void OnlyThePitsOwnTilesFeelIt()
    {
        var floor = new PitFloor(12);
        // A grid of 6 by 6 with a spacing of 4, from -10 to 10. Box 14 is in column 2 and row 2,
        // at (-2, -2), exactly over the pit.
        var boxes = Enumerable.Range(0, 36).Select(i => Pieces.AddBox(new Vector3(i % 6 * 4 - 10, 0.4f, i / 6 * 4 - 10), 0.8f)).ToArray();
        floor.Move((-2, -2, 1.2f));
        host.Step(120);
        var before = boxes.Select(box => box.Transform.Position).ToArray();
        for (int i = 0; i < 1800; i++)
        {
            // The pit shifts by 0.01 back and forth, so the mesh is new in each of the 1800 steps
            // though nothing visible happens.
            floor.Move((-2 + 0.01f * (i % 2), -2, 1.2f));
            host.Step();
            for (int k = 0; k < boxes.Length; k++)
            {
                if (k is 14)
                    continue;
                Assert.True(boxes[k].IsSleeping, $"box {k} woke in step {i}");
                // Exact equality: a box that is asleep may not drift even by rounding.
                Assert.Equal(before[k], boxes[k].Transform.Position);
            }
        }

        Assert.True(boxes[14].Transform.Position.Y < -10);
    }

    [Fact]
    public void BoxesBesideATremblingPitHardlyCreep()
    {
        var floor = new PitFloor(12);
        // Two boxes have their middle 1.6 from that of the pit, which leaves 0.2 between their
        // sides and its edge; the third stands diagonally, a little further off.
        var boxes = new[] { new Vector3(-3.6f, 0.2f, -2), new Vector3(-0.4f, 0.2f, -0.4f), new Vector3(-2, 0.2f, -0.4f) }.Select(place => Pieces.AddBox(place, 0.4f)).ToArray();
        floor.Move((-2, -2, 1.2f));
        host.Step(120);
        var before = boxes.Select(box => box.Transform.Position).ToArray();
        for (int i = 0; i < 1800; i++)
        {
            floor.Move((-2 + 0.01f * (i % 2), -2, 1.2f));
            host.Step();
        }

        Assert.All(boxes.Zip(before), pair => Assert.True((pair.First.Transform.Position - pair.Second).Length() < 0.05f, $"{pair.Second} became {pair.First.Transform.Position}"));
    }

    [Fact]
    public void ASlidingBoxDoesNotFeelTheBordersOfTiles()
    {
        // The floor lives on in the engine without a reference held here.
        _ = new PitFloor(20);
        var box = Pieces.AddBox(new Vector3(-16, 0.6f, 1.9f), 1);
        // The loop below reaches only bodies that are already in the simulation, hence a step
        // before it.
        host.Step();
        foreach (var body in Engine.Physics.World.Simulation.RigidBodies)
            body.Friction = 0;
        host.Step(60);
        // Slides about 17 in X and 2 in Z within the six seconds, so it crosses the floor in both
        // directions. A catch on an inner edge would show as a hop or as lost speed.
        box.Velocity = new Vector3(4, 0, 0.5f);
        float height = box.Transform.Position.Y;
        for (int i = 0; i < 360; i++)
        {
            host.Step();
            Assert.InRange(box.Transform.Position.Y, height - 0.01f, height + 0.01f);
        }

        // The library's own damping takes a 500th in each step.
        Assert.Equal(4 * MathF.Pow(0.998f, 360), box.Velocity.X, 0.05f);
    }

    [Fact]
    public void APitThatCrossesACrowdThrowsNothingUpAndRunsRepeat()
    {
        var first = CrossACrowd();
        // Compares the places of all 400 boxes exactly, in the order of their creation.
        Assert.Equal(first, CrossACrowd());
        Assert.InRange(first.Count(place => place.Y < -1), 50, 350);
    }

    private Vector3[] CrossACrowd()
    {
        var floor = new PitFloor(20);
        // Twenty by twenty boxes, 1.9 apart and 0.8 wide, cover the floor from -18 to about 18.
        var boxes = Enumerable.Range(0, 400).Select(i => Pieces.AddBox(new Vector3(i % 20 * 1.9f - 18, 0.4f, i / 20 * 1.9f - 18), 0.8f)).ToArray();
        host.Step(90);
        int mostAwake = 0;
        for (int i = 0; i < 3600; i++)
        {
            var (sine, cosine) = MathF.SinCos(i / 60f * 0.3f);
            // The centre stays within 15 on both axes, so with its radius of 1.5 the pit keeps
            // clear of the outline at 20.
            floor.Move((sine * 15, cosine * MathF.Sin(i / 60f * 0.17f) * 15, 1.5f));
            host.Step();
            int awake = 0;
            foreach (var box in boxes)
            {
                // A resting box has its middle at 0.4, and one balanced on a corner at 0.69, so
                // tipping over at the rim is allowed but being thrown up is not.
                Assert.True(box.Transform.Position.Y < 0.7f, $"{box.Transform.Position} in step {i}");
                // Boxes below -1 are left out, as they go on falling and would count as awake.
                awake += box.IsSleeping || box.Transform.Position.Y < -1 ? 0 : 1;
            }

            mostAwake = Math.Max(mostAwake, awake);
        }

        // At least one must have been awake, otherwise the pit had no effect; more than 80 at once
        // would mean that it disturbs distant boxes.
        Assert.InRange(mostAwake, 1, 80);
        var places = boxes.Select(box => box.Transform.Position).ToArray();
        foreach (var box in boxes)
            EngineObject.DestroyNow(box.SceneObject);
        EngineObject.DestroyNow(floor.Collider.SceneObject);
        return places;
    }

    private static List<RigidBody> Bodies()
    {
        var bodies = new List<RigidBody>();
        foreach (var body in ComponentList<RigidBody>.Running)
            bodies.Add(body);
        return bodies;
    }

    /// <summary>
    /// Sends a pit along X under a sleeping cube at the origin, from four radii before it to four
    /// behind, by speed / 60 per step. At speed 3 and radius 1 that is 0.05 per step and about 160
    /// steps.
    /// </summary>
    private bool FallsWhilePassing(float radius, float side, float speed)
    {
        var floor = new PitFloor(20);
        var cube = Pieces.AddBox(new Vector3(0, side / 2, 0), side);
        host.Step(90);
        // The pit has to wake the cube by itself, so a cube that is still awake would make the
        // result worthless.
        Assert.True(cube.IsSleeping);
        for (float x = -4 * radius; x < 4 * radius; x += speed / 60)
        {
            floor.Move((x, 0, radius));
            host.Step();
        }

        // Gives a cube that was caught late another second to fall clear.
        host.Step(60);
        bool falls = cube.Transform.Position.Y < -side;
        EngineObject.DestroyNow(cube.SceneObject);
        EngineObject.DestroyNow(floor.Collider.SceneObject);
        return falls;
    }
}
