using ObrelEngine.Infrastructure;

namespace ObrelEngine.Utils;

/// <summary>
/// Ticks the timers of one context on that context's frames. "Permanent" has one, and each level another:
/// make that in the level's own registry, since until then a search from the level finds that of "Permanent".
/// </summary>
[MultipleInstances]
public sealed class EngineTimerManager : SharedObjectWithDisposeFlagCheck
{
    private readonly List<EngineTimer> timers_ = [];
    private bool disposed_;

    /// <summary>A new timer on the unscaled clock, running or idle.</summary>
    public EngineTimer SetTimer(float duration, bool enable)
    {
        var timer = new EngineTimer { duration = duration };
        if (enable)
            timer.Reset();
        timer.enable = enable;
        timers_.Add(timer);
        return timer;
    }

    protected override void Initialize() => context.events.Subscribe<EngineUpdateEvent>(Tick);

    protected override void DisposeIfInitialized()
    {
        disposed_ = true;
        foreach (var timer in timers_)
            timer.Dispose();
        timers_.Clear();
    }

    private void Tick()
    {
        // Downwards: what a handler adds is first ticked in the next frame.
        for (var i = timers_.Count - 1; i >= 0 && !disposed_; i--)
        {
            var timer = timers_[i];
            timer.Update();
            if (!timer.IsCompleted && !timer.Abandoned)
                continue;
            timer.Dispose();
            if (!disposed_)
                timers_.RemoveAt(i);
        }
    }
}
