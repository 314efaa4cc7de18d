using ObrelEngine.Infrastructure;

namespace HttpNetwork;

/// <summary>
/// A timeout that expires when both a duration and a number of frames have passed, so that one long frame does not abort a request. Time
/// counts in whole seconds of the game's real clock.
/// </summary>
public sealed class DurationFramesCounter
{
    /// <summary>Called at the end of each <see cref="Reset"/>.</summary>
    public Action? OnReset;

    private float defaultDuration_;
    private int defaultFrameCount_;
    private int frameCount_;
    private long connectionStart_;

    public DurationFramesCounter(float duration, int frameCount) => Set(duration, frameCount);

    /// <summary>More than the given time has passed, and more than the given frames.</summary>
    public bool Complete => frameCount_ < 0 && ConnectionTimeLeft() < 0;

    /// <summary>The timeout in seconds.</summary>
    public float Duration => defaultDuration_;

    private static long Now => (long)EngineEventInfo.realtimeSinceStartup;

    /// <summary>Restarts the timeout with other values.</summary>
    public void Set(float duration, int frameCount)
    {
        defaultDuration_ = duration;
        frameCount_ = defaultFrameCount_ = frameCount;
        connectionStart_ = Now;
    }

    /// <summary>Restarts the timeout.</summary>
    public void Reset()
    {
        Set(defaultDuration_, defaultFrameCount_);
        OnReset?.Invoke();
    }

    /// <summary>Counts one frame.</summary>
    public void Update() => frameCount_--;

    /// <summary>The seconds left; negative once the time is over.</summary>
    public float ConnectionTimeLeft() => defaultDuration_ - (Now - connectionStart_);
}
