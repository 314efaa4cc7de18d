/*
 * Steps the gallery scene in a headless host and measures its figures frame by frame. The
 * constructor waits until GalleryFigures is ready and shares its figures with the tests; the first
 * WalkerCount of them are the walkers, and the last two are the patrol and the dasher. The long
 * walk test gives each walker a Watch, which compares every frame with the one before and fails or
 * counts when a movement would look wrong. Sixty frames count as one second.
 */
using System.Numerics;
using Quarn.Gallery;
using Quarn.Game.Tests.Level;

namespace Quarn.Game.Tests.Characters;

/// <summary>What the eye would find wrong in the gallery, as numbers.</summary>
public sealed class GalleryFiguresTests : IDisposable
{
    private readonly HeadlessHost host = GameRun.Start(nameof(GalleryFigures));
    private readonly IReadOnlyList<GalleryFigure> figures;
    private readonly GalleryFigure[] walkers;

    public GalleryFiguresTests()
    {
        // Subscribed before the first step below, so that a level scene loaded while the host
        // steps gets its floor; scenes without a NavMeshSurface are left alone.
        Scenes.Loaded += (_, _) =>
        {
            if (Scenes.FindFirst<NavMeshSurface>() is not null)
                LevelSteps.LayFloor(FigureRun.Buildings);
        };
        Assert.True(host.StepUntil(() => Scenes.FindFirst<GalleryFigures>() is { IsReady: true }, maxFrames: 600), string.Join('\n', GameRun.Lines()));
        figures = Scenes.FindFirst<GalleryFigures>()!.Figures;
        walkers = [.. figures.Take(GalleryFigures.WalkerCount)];

        // A kind that turns more slowly is held up longer by the buildings that it brushes.
        Array.ForEach(walkers, figure => figure.Agent!.AngularSpeed = 8);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void FiguresWalkFromPointToPointWithoutSlidingShakingOrPopping()
    {
        var mesh = Scenes.FindFirst<NavMeshSurface>()!.Data!;
        Watch[] watches = [.. walkers.Select(figure => new Watch(figure))];
        for (int frame = 0; frame < 120 * 60; frame++)
        {
            host.Step();
            Array.ForEach(watches, watch => watch.Look(mesh));
        }

        // The lower bound grows with the speed: a walker of speed 2 must strike more than 11.6
        // times in the 7200 frames, so at least 12.
        Assert.All(walkers.Zip(watches), pair => Assert.InRange(pair.Second.Blows, 5.8f * pair.First.Agent!.Speed, 40));

        // Of some sixty walks. A figure that misses a corner by a hair turns to it at once, so other buildings may bring one or two.
        Assert.InRange(watches.Sum(watch => watch.Jerks), 0, 3);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AtTimeScale0EverythingStandsExactlyAndGoesOnAfterwards()
    {
        // One round runs for 47 + 10 frames, so the pauses begin after 47, 104 and 161 running
        // frames and so on, and catch different moments of the walk.
        for (int pause = 0; pause < 12; pause++)
        {
            host.Step(47);
            Time.Scale = 0;
            var before = Placements();
            host.Step(300);
            Assert.Equal(before, Placements());
            Time.Scale = 1;
            host.Step(10);
            Assert.All(before.Zip(Placements()), pair => Assert.NotEqual(pair.First, pair.Second));
        }

        List<Matrix4x4> Placements() => [.. walkers.Select(figure => TopPlate(figure).LocalToWorld)];
    }

    [Fact]
    public void AFigureThatIsBlockedMadeToStrikeAndRebuiltStillArrives()
    {
        var goal = figures[0].Goal;
        foreach (var key in (KeyCode[])[KeyCode.M, KeyCode.B, KeyCode.H, KeyCode.R])
        {
            host.Step(30);
            host.Input.Key(key, down: true);
        }

        var block = Scenes.FindFirst<NavMeshObstacle>()!;
        // IsPastTheBlock stands first so that it is checked whenever the condition is; it asserts
        // and returns true, which leaves the change of goal to end the wait.
        Assert.True(host.StepUntil(() => IsPastTheBlock() && figures[0].Goal != goal, maxFrames: 20 * 60));
        Assert.InRange(Vector3.Distance(figures[0].Place, goal), 0, 0.1f);
        Assert.Empty(GameRun.Errors());

        bool IsPastTheBlock()
        {
            Assert.True(Vector3.Distance(figures[0].Place, block.Transform.Position) > block.Radius);
            return true;
        }
    }

    [Fact]
    public void ThePatrolTeleportsAndTheDasherWalksBackAgainAndAgain()
    {
        var (patrol, dasher) = (figures[^2], figures[^1]);
        var (teleports, dashes) = (0, 0);
        // The time in which the dasher could walk 96 units: at speed 2 that is 48 seconds, or 2880
        // frames.
        for (int frame = 0; frame < 96 / dasher.Agent!.Speed * 60; frame++)
        {
            var (place, wasWalking) = (patrol.Place, dasher.Agent.Enabled);
            host.Step();
            teleports += Vector3.Distance(place, patrol.Place) > 10 ? 1 : 0;
            // Only the frame in which the agent goes from enabled to disabled counts, so a dash of
            // many frames is one dash.
            dashes += wasWalking && !dasher.Agent.Enabled && dasher.Place.X < -4 ? 1 : 0;
        }

        Assert.InRange(teleports, 6, 10);
        Assert.InRange(dashes, 4, 6);
        Assert.Empty(GameRun.Errors());
    }

    /// <summary>The plate that moves most: each stands on the one below it.</summary>
    private static Transform TopPlate(GalleryFigure figure) =>
        Enumerable.Range(1, 99).Select(plate => figure.Mob.View!.GetAnchor($"plate {plate}")).TakeWhile(plate => plate is not null).Last()!;

    private sealed class Watch
    {
        private readonly GalleryFigure figure;
        private readonly Transform node;
        private readonly Transform top;
        private Vector3 place, topPlace, topStep, topStepBefore;
        private float heading, lastTurn;
        private int framesSinceTurn, framesOnTheSpot;

        public Watch(GalleryFigure figure)
        {
            (this.figure, node, top) = (figure, figure.Mob.SceneObject!.Transform, TopPlate(figure));
            (place, topPlace, heading) = (node.Position, node.InverseTransformPoint(top.Position), node.EulerAngles.Y);
            // Look measures the top plate, so the animation must also run for a figure that the
            // camera does not see.
            figure.Mob.View!.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Always;
            figure.Mob.View.AnimatorController.AnimationStarted += request =>
            {
                if (request.stateName == "hit")
                    Blows++;
            };
        }

        public int Blows { get; private set; }

        /// <summary>How often it has snapped around, or turned to and fro.</summary>
        public int Jerks { get; private set; }

        public void Look(NavMeshData mesh)
        {
            float fullStep = figure.Agent!.Speed * node.LocalScale.X / 60, step = Vector3.Distance(place, node.Position);
            Expect(mesh.Contains(node.Position) && node.Position.Y == 0, "has left the mesh");
            Expect(step < fullStep + 0.035f, $"jumps by {step}");
            // Counts frames in a row in which the animation runs at nearly full speed while the
            // body covers less than a third of its step. Any other frame sets it back to 0; the
            // eighth in a row fails.
            framesOnTheSpot = figure.Mob.View!.Animator!.GetFloat("WalkSpeed") > 0.9f && step < fullStep / 3 ? framesOnTheSpot + 1 : 0;
            Expect(framesOnTheSpot < 8, "runs on the spot");

            // Brings the difference into -180 to 180: from 359 to 2 degrees is a turn of 3, not of
            // -357.
            float turn = MathF.IEEERemainder(node.EulerAngles.Y - heading, 360);
            if (MathF.Abs(turn) > 1)
            {
                Jerks += MathF.Abs(turn) > 25 || (turn * lastTurn < 0 && framesSinceTurn <= 3) ? 1 : 0;
                (lastTurn, framesSinceTurn) = (turn, 0);
            }

            // Taken in the figure's own space, so that walking and turning do not count as
            // movement of the plate.
            var newTopPlace = node.InverseTransformPoint(top.Position);
            var nextTopStep = newTopPlace - topPlace;

            // Even the quickest hop or blow takes several frames. A pop takes one, and a shake turns back in each.
            float change = Vector3.Distance(topStep, (topStepBefore + nextTopStep) / 2);
            // Judges the middle of three steps against the mean of its neighbours. Steps of 0.1,
            // 0.1, 0.1 give 0; a shake of 0.1, -0.1, 0.1 gives 0.2 and breaks the limit of 0.16.
            Expect(change < 1.5f * MathF.Max(topStepBefore.Length(), nextTopStep.Length()) + 0.01f, $"popped or shook by {change}");
            (topStepBefore, topStep) = (topStep, nextTopStep);
            (place, topPlace, heading) = (node.Position, newTopPlace, node.EulerAngles.Y);
            framesSinceTurn++;
        }

        private void Expect(bool holds, string fault) => Assert.True(holds, $"In frame {Time.FrameCount} {node.Name} at {node.Position}, on its way to {figure.Goal}, {fault}.");
    }
}
