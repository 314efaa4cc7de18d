/*
 * Checks that frames with nested contexts, input managers and a hundred repeating timers allocate
 * nothing once the engine has settled.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace Quarn.Client.Tests.Core;

public sealed class SettledFrameTests
{
    [Fact]
    public void AFrameWithContextsTimersAndPointersAllocatesNothing()
    {
        using var playground = new Playground();
        playground.permanent.shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        playground.permanent.shared.Add<InputManager>();
        playground.permanent.shared.Add<KeyboardInputManager>();
        var level = new Context("Level", playground.permanent);
        level.shared.Add<EngineUpdateEventController>();
        var timers = level.shared.Get<EngineTimerManager>();
        var fired = 0;
        for (var i = 0; i < 100; i++)
            timers.SetTimer(0.01f * i, true).SetRepeatable(true).Subscribe(() => fired++);

        // Lets first-time work finish before measuring.
        playground.host.Step(120);
        Assert.Equal(0, Garbage.Of(() =>
        {
            fired = 0;
            playground.host.Step(60);
        }));
        // Proves that the timers really ran: from 100 up to one firing per timer and frame, 100 *
        // 60 = 6000. The reset inside the measured part limits the count to one pass.
        Assert.InRange(fired, 100, 6000);
    }
}
