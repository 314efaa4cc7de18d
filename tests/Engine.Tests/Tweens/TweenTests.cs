/*
 * Checks single tweens: how they end, when they read their start, and how they behave inside
 * callbacks, on faults and side by side. The host runs whatever tweens were made, so a test builds
 * some, steps frames of a chosen length and reads the written values, the log or the console. Ends
 * supplies the ways of ending that one test tries on a plain tween and on a sequence. Disposing
 * the host after a test closes what its tweens ran in.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Tweens;

public sealed class TweenTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly SceneObject box = new("Box");
    private readonly List<string> log = [];

    private Transform Node => box.Transform;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Each row holds a name, the action taken at half time, the final value and the expected
    /// callbacks. Completing reaches 10 and still runs the callback placed at 0.8, while killing
    /// leaves 5. KillAll is the one end that doesn't run OnKill.
    /// </summary>
    public static TheoryData<string, Action<Tween, SceneObject>, float, string> Ends() => new()
    {
        { "running out", (_, _) => { }, 10, "callback complete kill" },
        { "Complete", (tween, _) => tween.Complete(), 10, "callback complete kill" },
        { "Kill(true)", (tween, _) => tween.Kill(true), 10, "callback complete kill" },
        { "Kill", (tween, _) => tween.Kill(), 5, "kill" },
        { "KillTarget", (_, box) => Tween.KillTarget(box.Transform), 5, "kill" },
        { "KillAll", (_, _) => Tween.KillAll(), 5, "" },
        { "destroyed target", (_, box) => EngineObject.DestroyNow(box), 5, "kill" },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void EachEndRunsItsOwnCallbacks(string _, Action<Tween, SceneObject> end, float value, string calls)
    {
        foreach (bool isSequence in new[] { false, true })
        {
            // Made anew in each round, since one of the ends destroys it.
            var target = new SceneObject("Target");
            float x = 0;
            Tween tween = Tween.To(target.Transform, () => x, set => x = set, 10, 1).With(Ease.Linear);
            log.Clear();
            if (isSequence)
                tween = new Sequence().Append(tween).InsertCallback(0.8f, () => log.Add("callback"));
            tween.OnComplete(() => log.Add("complete")).OnKill(() => log.Add("kill"));

            // Half of the second, where x is 5 and the callback at 0.8 is still ahead.
            host.Step(5, 0.1f);
            end(tween, target);
            host.Step(10, 0.1f);
            // On a dead tween both calls must do nothing: the value, the log and the count of
            // running tweens are checked after them.
            tween.Complete();
            tween.Restart();
            host.Step();

            Assert.Equal(value, x, 1e-3f);
            Assert.Equal(isSequence ? calls : calls.Replace("callback ", ""), string.Join(' ', log));
            Assert.False(tween.IsAlive);
            Assert.Equal(0, RunningTweens.Count);
        }
    }

    /// <summary>
    /// The tween ends at 5 and x is 1 while it is built. From writes its value at once, so x is 5,
    /// or 1 + 5 = 6 when relative, and runs back to 1. In the other cases x is set to 2 afterwards,
    /// which the tween must pick up as its start: relative ends at 2 + 5 = 7, and the curve that
    /// ends at 3 gives 2 + 3 * (5 - 2) = 11.
    /// </summary>
    [Fact]
    public void StartValuesAreReadWhenTheTweenStarts()
    {
        var cases = new (Func<Tween, Tween> Build, float First, float Last)[]
        {
            (tween => tween, 2, 5),
            (tween => tween.Relative(), 2, 7),
            (tween => tween.From(), 5, 1),
            (tween => tween.From().Relative(), 6, 1),
            (tween => tween.Relative().From(), 6, 1),
            (tween => tween.With(Curve.Linear(new(0, 0), new(1, 3))), 2, 11),
        };
        foreach (var (build, first, last) in cases)
        {
            float x = 1;
            Tween tween = build(Tween.To(null, () => x, value => x = value, 5, 1));
            // Still 1 means that building wrote nothing, so this is a tween that goes forward.
            if (x == 1)
                x = 2;
            Assert.Equal(first, x);
            host.Step(2, 1);
            Assert.Equal(last, x, 1e-4f);
        }
    }

    [Fact]
    public void AtTimeScaleZeroOnlyUnscaledTweensGoOn()
    {
        float scaled = 0, unscaled = 0;
        Time.Scale = 0;
        // Even a tween of no length waits while scaled time stands still.
        Tween.To(null, () => scaled, value => scaled = value, 1, 0).OnComplete(() => log.Add("scaled"));
        Tween.To(null, () => unscaled, value => unscaled = value, 1, 0).Unscaled().OnComplete(() => log.Add("unscaled"));
        host.Step(3);
        Assert.Equal((0, 1), (scaled, unscaled));
        Assert.Equal(["unscaled"], log);
    }

    [Fact]
    public void CallbacksMayEndAndMakeTweens()
    {
        int x = 0;
        Tween victim = Count(5);
        // Declared before it is assigned, because its own callback has to refer to it.
        Tween restarted = null!;
        int rounds = 0;
        restarted = Count(0.1f).OnComplete(() =>
        {
            if (++rounds < 3)
                restarted.Restart();
        });
        Tween own = null!;
        // This update ends another tween, ends its own, starts a new one and then throws, all
        // while the host is going through the running tweens. None of it may upset the others.
        own = Count(5).OnUpdate(() =>
        {
            victim.Kill();
            own.Complete();
            Count(0).OnComplete(() => log.Add("made"));
            throw new InvalidOperationException("a fault of the game");
        });

        host.Step();
        Assert.Equal((false, false, true), (victim.IsAlive, own.IsAlive, restarted.IsAlive));
        // A tween made during an update doesn't run in the same frame, not even one of zero
        // seconds.
        Assert.Empty(log);
        host.Step(30);
        // Two entries mean that OnUpdate ran twice before its tween ended: Complete writes the
        // last value and so counts as an update too.
        Assert.Equal(["made", "made"], log);
        // The callback restarts the tween after the first and second round and lets it die after
        // the third.
        Assert.Equal((3, false), (rounds, restarted.IsAlive));

        Tween Count(float seconds) => Tween.To(null, () => x, value => x = value, 100, seconds);
    }

    [Fact]
    public void ATweenThatCannotWriteEndsWithItsTargetsName()
    {
        Tween broken = Tween.To(Node, () => 0f, _ => throw new InvalidOperationException("no such slot"), 1, 1);
        // A NaN end can never give a usable value, so this tween has to end with a logged line as
        // well, like the one whose setter throws.
        Tween endless = Tween.To(Node, () => 0f, _ => { }, float.NaN, 1);
        host.Step();
        Assert.False(broken.IsAlive || endless.IsAlive);
        Assert.Equal(2, EngineConsole.RecentLines().Count(line => line.Text.Contains("tween of Box")));
    }

    [Fact]
    public void MovesOfOneNodeRunSideBySide()
    {
        Node.MoveTo(Axis.X, 4, 1).With(Ease.Linear);
        Node.MoveTo(Axis.Y, 8, 2).With(Ease.Linear);
        Node.LocalMoveBy(new Vector3(0, 0, 1), 1);
        Node.LocalMoveBy(new Vector3(0, 0, 2), 1);
        host.Step(10, 0.1f);
        // After one second X is done and Y is halfway, at 4. The two relative moves add up to 3 on
        // Z, so neither may overwrite the other's share.
        Assert.True(Vector3.Distance(new Vector3(4, 4, 3), Node.Position) < 1e-4f, $"{Node.Position}");
    }

    /// <summary>
    /// The shortest way to 300 degrees is -60, so half of it shows as 330. Taken as given, -180
    /// passes through -90, which shows as 270.
    /// </summary>
    [Theory]
    [InlineData(Turn.Shortest, 300, 330)]
    [InlineData(Turn.AsGiven, -180, 270)]
    [InlineData(Turn.AddedInWorld, 90, 45)]
    public void TurnsTakeTheirWayAndComeBackOnIt(Turn turn, float degrees, float half)
    {
        Node.RotateTo(new Vector3(0, 0, degrees), turn, 1).With(Ease.Linear).Loops(2, yoyo: true);
        // Half a second is halfway out, and 1.5 seconds is halfway back, where the angle must be
        // the same. After 2 seconds the node is unturned again.
        host.Step(5, 0.1f);
        Assert.Equal(half, Node.EulerAngles.Z, 0.01f);
        host.Step(10, 0.1f);
        Assert.Equal(half, Node.EulerAngles.Z, 0.01f);
        host.Step(5, 0.1f);
        // The sign of W is ignored because a quaternion and its negative are the same rotation.
        Assert.Equal(1, MathF.Abs(Node.Rotation.W), 1e-5f);
    }

    /// <summary>
    /// Endless tweens with twenty different eases, and sequences so short that rounds keep ending
    /// within the measured frames. The first 60 frames take the allocations of starting up, so only
    /// the later ones are counted.
    /// </summary>
    [Fact]
    public void SettledFramesAllocateNothing()
    {
        for (int i = 0; i < 20; i++)
        {
            Node.MoveTo(new Vector3(i), 5).Loops(-1, yoyo: true).With((Ease)(1 + i));
            new Sequence().Append(Node.ScaleTo(2, 0.01f)).AppendCallback(() => { }).Loops(-1);
        }

        host.Step(60);
        Assert.Equal(0, Garbage.Of(() => host.Step(60)));
    }
}
