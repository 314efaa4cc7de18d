using ObrelEngine.Infrastructure;

namespace ObrelEngine.Utils;

/// <summary>
/// A delay or a repeated tick, made by <see cref="EngineTimerManager.SetTimer"/>. Its owner stops it. Made idle and
/// enabled later without <see cref="Reset"/>, it fires at its first tick.
/// </summary>
public sealed class EngineTimer : IDisposable
{
    public float duration;

    /// <summary>Ticked only while set.</summary>
    public bool enable;
    public bool repeat;

    private TimeMode timeMode_;
    private float momentEnd_;
    private float momentStart_;

    internal EngineTimer()
    {
    }

    /// <summary>Raised when a period ends, at most once a frame.</summary>
    public event Action? Completed;

    public bool IsCompleted { get; private set; }

    /// <summary>Another clock starts a new period.</summary>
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
    public float Time => AbsoluteTime - momentStart_;

    /// <summary>Its owner has let go of it, so the manager may, too: an idle timer looks the same otherwise.</summary>
    internal bool Abandoned { get; private set; }

    private float AbsoluteTime => timeMode_ switch
    {
        TimeMode.ScaledTime => EngineEventInfo.time,
        TimeMode.PlayingTime => EngineEventInfo.realtimeSinceStartup,
        _ => EngineEventInfo.unscaledTime,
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

    /// <summary>Ends the timer for good.</summary>
    public void Stop()
    {
        Completed = null;
        enable = false;
        IsCompleted = true;
    }

    /// <summary>Back to an idle timer without handlers.</summary>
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
