using ObrelEngine.Infrastructure;

namespace ObrelEngine.Utils;

/// <summary>
/// A one-shot or repeating timer, created by <see cref="EngineTimerManager.SetTimer"/>. Its owner stops it. If it is created disabled and
/// enabled later without <see cref="Reset"/>, it fires at its first tick.
/// </summary>
public sealed class EngineTimer : IDisposable
{
    public float duration;

    /// <summary>The timer ticks only while this is true.</summary>
    public bool enable;
    public bool repeat;

    private TimeMode timeMode_;
    private double momentEnd_;
    private double momentStart_;

    internal EngineTimer()
    {
    }

    /// <summary>Raised when a period ends, at most once a frame.</summary>
    public event Action? Completed;

    public bool IsCompleted { get; private set; }

    /// <summary>The clock that the timer uses. Changing it starts a new period.</summary>
    public TimeMode TimeMode
    {
        get => timeMode_;
        set
        {
            if (timeMode_ == value)
                return;
            timeMode_ = value;
            Reset();
        }
    }

    /// <summary>Seconds passed in the current period.</summary>
    public float Time => (float)(AbsoluteTime - momentStart_);

    /// <summary>True once the timer is disposed, so that the manager can drop it; otherwise it would look like an idle timer.</summary>
    internal bool Abandoned { get; private set; }

    private double AbsoluteTime => timeMode_ switch
    {
        TimeMode.ScaledTime => EngineEventInfo.exactTime,
        TimeMode.PlayingTime => EngineEventInfo.exactRealtime,
        _ => EngineEventInfo.exactUnscaledTime,
    };

    public EngineTimer Subscribe(Action handler)
    {
        Completed += handler;
        return this;
    }

    public void Unsubscribe(Action handler) => Completed -= handler;

    public EngineTimer SetRepeatable(bool repeat)
    {
        this.repeat = repeat;
        return this;
    }

    /// <summary>Starts a new period.</summary>
    public void Reset()
    {
        var now = AbsoluteTime;
        momentEnd_ = now + duration;
        momentStart_ = now;
    }

    public void SetDuration(float newDuration)
    {
        duration = newDuration;
        Reset();
    }

    public void Update()
    {
        if (IsCompleted || !enable || AbsoluteTime < momentEnd_)
            return;
        if (repeat)
            Reset();
        else
            IsCompleted = true;
        Completed.SafeInvoke();
    }

    /// <summary>Stops the timer for good and removes its handlers.</summary>
    public void Stop()
    {
        Completed = null;
        enable = false;
        IsCompleted = true;
    }

    /// <summary>Resets it to an idle timer without handlers.</summary>
    public void Release()
    {
        Completed = null;
        timeMode_ = TimeMode.UnscaledTime;
        repeat = false;
        IsCompleted = false;
        enable = false;
    }

    public void Dispose()
    {
        Stop();
        Release();
        Abandoned = true;
    }
}
