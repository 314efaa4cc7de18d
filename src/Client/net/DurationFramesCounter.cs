using ObrelEngine.Infrastructure;

namespace HttpNetwork;

/// <summary>
/// Runs out when both some time and some frames have passed: one long frame is no reason to give up a request.
/// Time counts in full seconds of the game's real clock.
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

    /// <summary>In seconds.</summary>
    public float Duration => defaultDuration_;

    private static long Now => (long)EngineEventInfo.realtimeSinceStartup;

    /// <summary>Starts anew with other values.</summary>
    public void Set(float duration, int frameCount)
    {
        defaultDuration_ = duration;
        frameCount_ = defaultFrameCount_ = frameCount;
        connectionStart_ = Now;
    }

    /// <summary>Starts anew.</summary>
    public void Reset()
    {
        Set(defaultDuration_, defaultFrameCount_);
        OnReset?.Invoke();
    }

    /// <summary>One frame has passed.</summary>
    public void Update() => frameCount_--;

    /// <summary>In seconds; below 0 once the time is over.</summary>
    public float ConnectionTimeLeft() => defaultDuration_ - (Now - connectionStart_);
}
