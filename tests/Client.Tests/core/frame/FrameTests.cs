/*
 * Steps an engine without a window and checks what event buses, clock, ticks, pausing, screen size
 * and routines make of the frames. Each test gets its own Playground with the host and the Eternal
 * and Permanent contexts. It typically subscribes on a context's bus, calls Host.Step with a
 * number of frames and their length in seconds, and then compares what was heard or counted.
 */
using System.Numerics;
using System.Reflection;
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class FrameTests : IDisposable
{
    private readonly Playground playground = new();

    private HeadlessHost Host => playground.host;

    public void Dispose() => playground.Dispose();

    [Fact]
    public void EachContextHearsTheEngineOnItsOwnBus()
    {
        var heard = new List<string>();
        void Listen<T>(Context context) where T : GlobalEvent =>
            context.events.Subscribe<T>(() => heard.Add($"{context.name} {typeof(T).Name}"));
        var level = new Context("Level", playground.permanent);
        level.shared.Add<EngineUpdateEventController>();
        // The controller brings a scene named after its context, which has to go when the context
        // is disposed.
        Assert.NotNull(Scenes.Find("EngineUpdateEventLevel"));
        Listen<EngineUpdateEvent>(level);
        Listen<EngineUpdateEvent>(playground.eternal);
        Listen<EngineFixedUpdateEvent>(playground.permanent);
        Listen<EngineLateUpdateEvent>(playground.permanent);
        Listen<HasFocusChanged>(playground.permanent);
        Listen<IsPlayingChanged>(playground.permanent);

        // Level subscribed before Eternal but hears the update after it: the outer context comes
        // first, whatever the order of subscription. The phases follow as fixed update, update,
        // late update.
        Host.Step();
        Assert.Equal(
            [
                "Permanent EngineFixedUpdateEvent", "Eternal EngineUpdateEvent", "Level EngineUpdateEvent",
                "Permanent EngineLateUpdateEvent",
            ],
            heard);

        heard.Clear();
        level.Dispose();
        Assert.Null(Scenes.Find("EngineUpdateEventLevel"));
        Host.Input.Focus(false);
        Host.Input.Minimise(true);
        // Eternal and Permanent still listen to update events, but this step brings none while the
        // window is minimised.
        Host.Step();
        Assert.Equal(["Permanent HasFocusChanged", "Permanent IsPlayingChanged"], heard);
        Assert.False(HasFocusChanged.hasFocus || IsPlayingChanged.isPlaying);
    }

    [Fact]
    public void TheClockIsFreshForAllContextsOfAFrame()
    {
        float seen = 0;
        // Read inside the handler, because a clock refreshed too late would still show the
        // previous frame here, 0.25 seconds behind.
        playground.permanent.events.Subscribe<EngineUpdateEvent>(() => seen = EngineEventInfo.unscaledTime);
        Host.Step(1, 0.25f);
        Assert.Equal(0.25f, EngineEventInfo.deltaTime);
        Assert.Equal((float)Time.UnscaledElapsed, seen);
    }

    [Fact]
    public void OnceTheEngineStoodStillTheClockAddsUpTheFrames()
    {
        Time.Scale = 0;
        Host.Step();
        var (time, unscaled) = (EngineEventInfo.time, EngineEventInfo.unscaledTime);

        Host.Step(1, 0.02f);
        Assert.Equal(unscaled + 0.02f, EngineEventInfo.unscaledTime, 5);
        Assert.Equal(time, EngineEventInfo.time);

        Time.Scale = 0.5f;
        // The 20 seconds of hanging must not enter the clock. Unscaled time grows by the 0.02 of
        // each of the two frames, scaled time by 0.5 * 0.02 = 0.01 in the second frame alone.
        Host.Hang(20);
        Host.Step(1, 0.02f);
        Assert.Equal(unscaled + 0.04f, EngineEventInfo.unscaledTime, 5);
        Assert.Equal(time + 0.01f, EngineEventInfo.time, 5);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(30)]
    public void AfterDaysTheClockAndItsTicksKeepTheirPace(int days)
    {
        // Or days of sound would be mixed.
        typeof(AudioOutput).GetMethod("Close", BindingFlags.Static | BindingFlags.NonPublic)!.Invoke(null, null);
        var time = playground.permanent.GetSharedObject<TimeManagerWithOffset>();
        // A frame at scale 0 comes first, since after a standstill the clock adds up frame times,
        // and that sum is what has to stay exact.
        Time.Scale = 0;
        Host.Step();
        Time.Scale = 1;
        Host.Step(1, days * 86400f);

        var (seconds, tenths, scaled, unscaled) = (0, 0, EngineEventInfo.time, EngineEventInfo.unscaledTime);
        time.EachSecondTick += () => seconds++;
        time.EachOneTenthSecondTick += () => tenths++;
        // After 30 days (2,592,000 seconds) neighbouring floats are 0.25 apart, hence the
        // tolerance below. Adding a sixtieth of a second to such a float would change nothing, so
        // the clock would stand and the ticks with it.
        Host.Step(60 * 60);
        Assert.Equal(60, EngineEventInfo.time - scaled, 0.25);
        Assert.Equal(60, EngineEventInfo.unscaledTime - unscaled, 0.25);
        Assert.Equal((60, 600), (seconds, tenths));
    }

    [Fact]
    public void FrameRatesAreThoseOfRealTimeWhereTheFrameTimeIsCapped()
    {
        var sampler = new UniversalGameStatistics.FpsCounterUtil(3);
        var label = SceneObject.Create<RectTransform>("Counter").AddComponent<Label>();
        label.SceneObject.AddComponent<SystemUI.FrameCounter>(counter => counter.label = label);
        for (var frame = 0; frame < 8; frame++)
        {
            // As in a window: of half a second, the frame is given only a part.
            Host.Hang(0.375);
            Host.Step(1, 0.125f);
            sampler.Update();
        }

        Assert.Equal(("cur:2 avg:2 min:2 max:2", "2 fps"), (sampler.stat.ToString(), label.Text));
    }

    [Fact]
    public void PausingStopsThePlayingTimeAndIsToldOnce()
    {
        var controller = playground.eternal.shared.Get<EngineEventController>();
        var told = new List<double>();
        playground.eternal.events.Subscribe<IsPlayingChanged>(() => told.Add(controller.PlayingTime));

        EngineEventController.ToggleIsPlaying();
        // Already false after the toggle, so this must not raise the event again.
        controller.IsPlaying = false;
        var played = controller.PlayingTime;
        Host.Step(10);
        Assert.Equal(played, controller.PlayingTime);
        Assert.Equal([played], told);
        Assert.False(IsPlayingChanged.isPlaying || EngineEventInfo.IsPlaying);

        controller.IsPlaying = true;
        // No playing time has passed during the pause, so the second entry equals the first.
        Assert.Equal([played, played], told);
        Host.Step(10, 0.1f);
        Assert.Equal(played + 1, controller.PlayingTime, 5);
    }

    [Fact]
    public void TheScreenSizeIsToldAtFirstAndWhenItChanges()
    {
        var told = new List<Vector2>();
        // Subscribed before the tracker is fetched, so that the first size is not missed. Over six
        // frames only two sizes are told.
        playground.permanent.events.Subscribe<ScreenSizeChangedEvent>(
            () => told.Add(new Vector2(ScreenSizeChangedEvent.Width, ScreenSizeChangedEvent.Height)));
        var tracker = playground.permanent.GetSharedObject<EngineScreenSizeTracker>();
        Host.Step(3);
        Host.Input.Resize(400, 600);
        Host.Step(3);
        Assert.Equal([new Vector2(720, 1280), new Vector2(400, 600)], told);
        Assert.Equal(new Vector2(200, 300), tracker.Center);
    }

    [Fact]
    public void RoutinesRunWithoutAComponentAndEndWithTheirService()
    {
        var steps = 0;
        System.Collections.IEnumerator Count()
        {
            for (; ; )
            {
                steps++;
                yield return null;
            }
        }

        var runner = playground.permanent.GetSharedObject<RoutineRunner>();
        var stopped = runner.Run(Count());
        Host.Step(2);
        runner.Stop(stopped);
        Host.Step(2);
        // Three steps in two frames: starting the routine counts as a step besides the frames.
        // Stop keeps the next two frames from adding any.
        Assert.Equal(3, steps);

        runner.Run(Count());
        playground.permanent.Dispose();
        Host.Step(5);
        // The second run adds just two steps although five frames pass, because disposing the
        // context ends the routine.
        Assert.Equal(5, steps);
    }
}
