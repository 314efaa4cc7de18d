/*
 * Checks when the timers of an EngineTimerManager fire and which clock they follow, and how
 * TimeManagerWithOffset ticks and keeps timestamps. Each test takes the manager from the permanent
 * context of a new Playground, sets timers with a period in seconds, and steps the host by frames
 * of chosen length. Handlers run during those steps, so the tests compare counts and flags between
 * them. Exceptions from handlers are collected in reports.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class TimerTests : IDisposable
{
    private readonly Playground playground = new();
    private readonly EngineTimerManager timers;
    private readonly Reports reports = new();

    /// <summary>
    /// Done here because a field initialiser cannot read the playground field.
    /// </summary>
    public TimerTests() => timers = playground.permanent.shared.Get<EngineTimerManager>();

    public void Dispose()
    {
        reports.Dispose();
        playground.Dispose();
    }

    /// <summary>
    /// Each letter is one frame, x where the timer fired. In the first row the sums are 0.9, 1.8
    /// and 2.2, so it fires on the third frame and, not repeating, ignores the 5. In the second it
    /// fires at 1.3 and counts anew from there: 0.9 is too little, 1.1 enough. Counting from 1.0
    /// instead would give ".xx.".
    /// </summary>
    [Theory]
    [InlineData(2, false, new[] { 0.9f, 0.9f, 0.4f, 5 }, "..x.")]
    [InlineData(1, true, new[] { 0.9f, 0.4f, 0.9f, 0.2f }, ".x.x")] // a period starts where the last one was found ended
    [InlineData(1, true, new[] { 5f, 0.5f, 0.5f }, "x.x")] // missed periods are not caught up
    [InlineData(0, false, new[] { 0.1f, 0.1f }, "x.")]
    [InlineData(0, true, new[] { 0.1f, 0.1f }, "xx")]
    public void ATimerFiresOnTheFirstFrameAfterItsPeriod(float duration, bool repeat, float[] frames, string expected)
    {
        var fired = false;
        timers.SetTimer(duration, true).SetRepeatable(repeat).Subscribe(() => fired = true);
        var seen = "";
        foreach (var seconds in frames)
        {
            fired = false;
            playground.host.Step(1, seconds);
            seen += fired ? "x" : ".";
        }

        Assert.Equal(expected, seen);
    }

    [Fact]
    public void AnIdleTimerWaitsAndThenFiresAtOnce()
    {
        var fired = 0;
        var idle = timers.SetTimer(3, false).SetRepeatable(true).Subscribe(() => fired++);
        playground.host.Step(10, 1);
        Assert.Equal(0, fired);

        // The period of 3 has long passed during the ten idle seconds, so the next frame fires.
        // The following three seconds make up one new period.
        idle.enable = true;
        playground.host.Step();
        Assert.Equal(1, fired);
        playground.host.Step(3, 1);
        Assert.Equal(2, fired);
    }

    [Fact]
    public void AHandlerMayStopItsTimerAddOthersAndFail()
    {
        var lines = new List<string>();
        var own = timers.SetTimer(1, true).SetRepeatable(true);
        // All three timers are due in the same frame, and the one set last fires first. Stopping
        // from inside its own handler must hold for the later frames, and the timer added here
        // waits for the next frame in spite of its period of 0.
        own.Subscribe(() =>
        {
            lines.Add("own");
            own.Stop();
            timers.SetTimer(0, true).Subscribe(() => lines.Add("added"));
        });
        // The exception ends the handlers of this timer, so the second one stays silent, but the
        // other timers still fire.
        timers.SetTimer(1, true).Subscribe(() => throw new NotSupportedException()).Subscribe(() => lines.Add("behind the failure"));
        timers.SetTimer(1, true).Subscribe(() => lines.Add("other"));

        playground.host.Step(1, 1);
        Assert.Equal(["other", "own"], lines);
        playground.host.Step(5, 1);
        Assert.Equal(["other", "own", "added"], lines);
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], reports.Keys);
    }

    [Fact]
    public void TheManagerForgetsDisposedTimersAndDisposesTheRest()
    {
        var weak = DisposeOne();
        // Gives the manager a frame in which to drop the disposed timer, before the collector
        // shows whether anything still holds it.
        playground.host.Step();
        GC.Collect();
        Assert.False(weak.IsAlive);

        var fired = false;
        var left = timers.SetTimer(1, true).Subscribe(() => fired = true);
        playground.permanent.Dispose();
        playground.host.Step(1, 2);
        Assert.False(fired || left.enable);
    }

    [Fact]
    public void WhileTheGameStandsOnlyScaledTimersStand()
    {
        var time = playground.permanent.shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        int seconds = 0, scaled = 0, unscaled = 0, real = 0;
        time.EachSecondTick += () => seconds++;
        timers.SetTimer(1, true).SetRepeatable(true).Subscribe(() => unscaled++);
        timers.SetTimer(1, true).SetRepeatable(true).Subscribe(() => scaled++).TimeMode = TimeMode.ScaledTime;
        timers.SetTimer(1, true).SetRepeatable(true).Subscribe(() => real++).TimeMode = TimeMode.PlayingTime;
        var start = time.CurrentTimestamp;

        Time.Scale = 0;
        // 161 frames of 1/16 make 10.0625 seconds, just over ten periods, and 1/16 is exact in a
        // float, so no rounding can cost a tick. Timers use unscaled time unless told otherwise;
        // only the one on ScaledTime stands still.
        playground.host.Step(161, 1 / 16f);

        Assert.Equal((10, 10, 10, 0), (seconds, unscaled, real, scaled));
        Assert.Equal(start + 10, time.CurrentTimestamp);
    }

    /// <summary>
    /// At 11 frames a second a frame lasts 0.091 seconds. Restarting the period where it was found
    /// ended, as the timers do, would tick on every second frame: 330 instead of 600. The rest has
    /// to be carried over. At 8 frames a second there are only 480 frames to tick in.
    /// </summary>
    [Theory]
    [InlineData(60, 600)]
    [InlineData(25, 600)]
    [InlineData(11, 600)]
    [InlineData(8, 480)] // one a frame at most
    public void TicksKeepTheirPaceOnASlowMachine(int framesPerSecond, int expectedTenths)
    {
        var time = playground.permanent.shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        var (seconds, tenths) = (0, 0);
        time.EachSecondTick += () => seconds++;
        time.EachOneTenthSecondTick += () => tenths++;
        playground.host.Step(60 * framesPerSecond, 1f / framesPerSecond);
        Assert.InRange(seconds, 59, 60);
        Assert.InRange(tenths, expectedTenths - 1, expectedTenths + 1);
    }

    [Fact]
    public void GameTimeFollowsTheDeviceAndCanBeShifted()
    {
        var time = playground.permanent.shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        var start = (int)(Time.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        Assert.Equal((start, start), (time.TrueCurrentTimestamp, time.CurrentTimestamp));

        // The offset shifts CurrentTimestamp alone. Five frames of 0.5 are 2.5 seconds, of which
        // the timestamps show 2.
        time.SetTimeOffset(86400);
        playground.host.Step(5, 0.5f);
        Assert.Equal((start + 2, start + 2 + 86400), (time.TrueCurrentTimestamp, time.CurrentTimestamp));

        time.SetTime(1000);
        Assert.Equal(1000, time.TrueCurrentTimestamp);
        playground.host.Step(1, 1);
        Assert.Equal(1001, time.TrueCurrentTimestamp);

        var ticks = 0;
        time.EachOneTenthSecondTick += () => ticks++;
        // Ticks missed while switched off are not made up for. Afterwards five frames of 0.2 bring
        // 5 ticks, one a frame, though ten tenths of a second pass.
        time.EnableTicks(false);
        playground.host.Step(5, 0.2f);
        Assert.Equal(0, ticks);
        time.EnableTicks(true);
        playground.host.Step(5, 0.2f);
        Assert.Equal(5, ticks);
    }

    /// <summary>
    /// A method of its own, so that no local variable of the test keeps the timer reachable when
    /// the collector runs.
    /// </summary>
    private WeakReference DisposeOne()
    {
        var timer = timers.SetTimer(1, true);
        timer.Dispose();
        return new WeakReference(timer);
    }
}
