/*
 * Checks sequences: their order, loops, pauses, callbacks, and what happens when targets vanish.
 * MoveX and MoveY make tweens that write the fields x and y, callbacks write to the log, and
 * stepping the host moves time on. The tests then compare both with the time line worked out by
 * hand. xUnit makes a new instance for each case, so the fields and the host start fresh.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Tweens;

public sealed class SequenceTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly List<string> log = [];
    private float x;
    private float y;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// One round lasts 0.7 + 0.4 = 1.1 seconds, as the joined inner sequence takes 2 * 0.35 = 0.7.
    /// So 0.7 seconds stops right on a seam, 2.8 lies beyond a single round but in the third of
    /// four, and 9 is far past the end of two.
    /// </summary>
    [Theory]
    [InlineData(1, false, 0.7f)]
    [InlineData(1, false, 2.8f)]
    [InlineData(4, false, 2.8f)]
    [InlineData(4, true, 2.8f)]
    [InlineData(2, true, 9f)]
    public void OneLongFrameIsLikeManyShortOnes(int loops, bool yoyo, float seconds)
    {
        Build();
        host.Step(1, seconds);
        var (longX, longY) = (x, y);
        string[] longLog = [.. log];
        // The first sequence may still be running and would go on writing x, y and the log during
        // the second run.
        Tween.KillAll();

        Build();
        // Frames of about 10 milliseconds that together last as long as the single one.
        int frames = (int)MathF.Round(seconds * 100);
        host.Step(frames, seconds / frames);
        Assert.Equal(longLog, log);
        Assert.Equal(longX, x, 1e-3f);
        Assert.Equal(longY, y, 1e-3f);

        void Build()
        {
            (x, y) = (0, 0);
            log.Clear();
            var inner = new Sequence().Append(MoveY(2, 0.2f)).AppendCallback(() => log.Add("inner")).Append(MoveY(-1, 0.15f));
            inner.Loops(2).OnComplete(() => log.Add("inner ended"));
            new Sequence()
                .Append(MoveX(1.1f, 0.7f)).Join(inner)
                .InsertCallback(0.45f, () => log.Add("outer"))
                .Append(MoveX(0.3f, 0.4f))
                .Insert(0.5f, MoveY(7, 0.4f))
                .AppendCallback(() => log.Add("end"))
                .Loops(loops, yoyo).OnComplete(() => log.Add("complete"));
        }
    }

    [Fact]
    public void AnEaseBendsTheTimeLineAndCallsEachCallbackOnce()
    {
        // OutBounce touches the end several times, first after about 0.36 seconds, and falls back
        // in between. The time line thus crosses 0.95 repeatedly, but the callback may run only
        // once.
        new Sequence().Append(MoveX(10, 1)).InsertCallback(0.95f, () => log.Add("late")).With(Ease.OutBounce);
        host.Step(50, 0.01f);
        // OutBounce gives 0.765625 at half time, times 10.
        Assert.Equal(7.65625f, x, 0.01f);
        // One frame more than needed, so that rounding in the summed time can't leave the end
        // unreached.
        host.Step(51, 0.01f);
        Assert.Equal(10, x);
        Assert.Equal(["late"], log);
    }

    [Fact]
    public void ItemsWithoutATargetAreSkippedUntilNoneIsLeft()
    {
        SceneObject first = new("First"), second = new("Second");
        Tween sequence = new Sequence()
            .Append(first.Transform.MoveTo(Axis.X, 1, 1)).Append(second.Transform.MoveTo(Axis.X, 1, 1))
            .AppendCallback(() => log.Add("callback")).OnComplete(() => log.Add("complete"));
        host.Step(5, 0.1f);
        EngineObject.DestroyNow(first);
        host.Step(10, 0.1f);
        // The destroyed item still takes up its second: after 1.5 seconds the other move is half
        // through, where the default ease gives 0.75.
        Assert.Equal(0.75f, second.Transform.Position.X, 0.01f);
        // With its last target gone the sequence ends quietly: neither callback nor completion
        // runs, and the console gets no warning.
        EngineObject.DestroyNow(second);
        host.Step(10, 0.1f);
        Assert.False(sequence.IsAlive);
        Assert.Empty(log);
        Assert.DoesNotContain(EngineConsole.RecentLines(), line => line.Kind != LogKind.Log);
    }

    [Fact]
    public void AKeptSequenceCanBeExtendedAndRestarted()
    {
        var sequence = new Sequence();
        sequence.Append(MoveX(1, 0.5f)).Keep().OnComplete(() => log.Add("complete"));
        host.Step(6, 0.1f);
        // Keep leaves the finished sequence alive but idle, so that it can still be extended.
        Assert.Equal((true, false), (sequence.IsAlive, sequence.IsPlaying));

        sequence.Pause();
        sequence.Append(MoveX(5, 0.5f));
        host.Step(6, 0.1f);
        Assert.Equal(1, x);
        sequence.Play();
        host.Step(6, 0.1f);
        Assert.Equal(5, x);

        sequence.Restart();
        // Restart writes the start value at once, without waiting for a frame.
        Assert.Equal(0, x);
        host.Step(5, 0.1f);
        Assert.Equal(1, x);
        sequence.Kill(complete: true);
        Assert.Equal(5, x);
        // Completed at its first end, after the extension, and through Kill.
        Assert.Equal(3, log.Count);

        sequence.Append(MoveX(9, 1));
        // Extending a dead sequence logs an error and doesn't throw.
        Assert.Equal(LogKind.Error, EngineConsole.RecentLines()[^1].Kind);
    }

    [Fact]
    public void PausesShiftWhatTheyStandBefore()
    {
        // The prepended second moves everything already added: the move runs from 1 to 2 and the
        // callback waits until 3.
        new Sequence().Append(MoveX(1, 1)).AppendInterval(1).AppendCallback(() => log.Add("after")).PrependInterval(1);
        host.Step(1, 1);
        Assert.Equal(0, x);
        host.Step(1, 1);
        Assert.Equal(1, x);
        host.Step(9, 0.1f);
        Assert.Empty(log);
        host.Step(1, 0.1f);
        Assert.Equal(["after"], log);
    }

    /// <summary>
    /// Linear, so that values in the tests can be read straight off the time. There is no target
    /// object whose end could stop the tween.
    /// </summary>
    private Tween MoveX(float end, float seconds) => Tween.To(null, () => x, value => x = value, end, seconds).With(Ease.Linear);

    private Tween MoveY(float end, float seconds) => Tween.To(null, () => y, value => y = value, end, seconds).With(Ease.InOutSine);
}
