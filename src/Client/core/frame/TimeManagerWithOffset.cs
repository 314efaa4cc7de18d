using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure;

/// <summary>Game time based on the device's clock: changing that clock changes the game's time, too.</summary>
public sealed class TimeManagerWithOffset : SharedObjectWithDisposeFlagCheck, ITimeManager
{
    private EngineTimer eachSecondTimer_ = null!;
    private EngineTimer eachOneTenthSecondTimer_ = null!;
    private int realtimeSinceStartup_;
    private int startTimestamp_;
    private int timeOffset_;
    private DateTime startMoment_;
    private bool ticksEnabled_;

    /// <summary>When the present second and the present tenth of one end, on the unscaled clock.</summary>
    private double secondEnd_, tenthEnd_;

    public event Action? EachSecondTick;

    public event Action? EachOneTenthSecondTick;

    public int CurrentTimestamp => TrueCurrentTimestamp + timeOffset_;

    public int TrueCurrentTimestamp => realtimeSinceStartup_ + startTimestamp_;

    public int StartTimestamp => startTimestamp_;

    public void SetTime(int timestamp) => startTimestamp_ = timestamp - realtimeSinceStartup_;

    [DebugMethod]
    public void SetTimeOffset(int timeOffset) => timeOffset_ = timeOffset;

    public void EnableTicks(bool enable) => ticksEnabled_ = enable;

    protected override void Initialize()
    {
        ticksEnabled_ = true;
        startMoment_ = Time.UtcNow;
        startTimestamp_ = TimeUtils.DateTimeToUnixTimestamp(startMoment_);

        Subscribe(context.events.Subscribe<EngineUpdateEvent>(Update));
        Subscribe(context.events.Subscribe<HasFocusChanged>(UpdateAndLog));
        Subscribe(context.events.Subscribe<IsPlayingChanged>(UpdateAndLog));

        var timers = GetSharedObject<EngineTimerManager>();
        eachSecondTimer_ = timers.SetTimer(1, true).SetRepeatable(true).Subscribe(TickSecond);
        eachOneTenthSecondTimer_ = timers.SetTimer(0.1f, true).SetRepeatable(true).Subscribe(TickTenth);
    }

    protected override void DisposeIfInitialized()
    {
        eachSecondTimer_.Stop();
        eachOneTenthSecondTimer_.Stop();
    }

    // The timestamps move only with a frame, so that all code of one frame sees the same time.
    private void Update() => realtimeSinceStartup_ = (int)(Time.UtcNow - startMoment_).TotalSeconds;

    private void UpdateAndLog()
    {
        Update();
        Log.Info("Updated client timestamp: {0}", CurrentTimestamp);
    }

    private void TickSecond()
    {
        StartNext(eachSecondTimer_, 1, ref secondEnd_);
        if (ticksEnabled_)
            EachSecondTick.SafeInvoke();
    }

    private void TickTenth()
    {
        StartNext(eachOneTenthSecondTimer_, 0.1f, ref tenthEnd_);
        if (ticksEnabled_)
            EachOneTenthSecondTick.SafeInvoke();
    }

    /// <summary>
    /// A late tick makes the next no later, or quests, turrets and plots would fall behind the enemies on a slow machine. Missed ticks stay missed.
    /// </summary>
    private static void StartNext(EngineTimer timer, float seconds, ref double end)
    {
        var now = EngineEventInfo.exactUnscaledTime;
        end += seconds;
        if (end <= now)
            end = now + seconds;
        timer.SetDuration((float)(end - now));
    }
}
