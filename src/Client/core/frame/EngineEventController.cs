using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Updates <see cref="EngineEventInfo"/> and the playing state. The clock follows the engine's frame time until that first stands still or
/// runs backwards; from then on it measures real time itself.
/// </summary>
public sealed class EngineEventController : ContextInstance
{
    private bool hasFocus_;
    private bool isPlaying_;
    private double playedBefore_;
    private double playingSince_;
    private double previous_;
    private double startMoment_;
    private bool engineTimeCanBeTrusted_;

    public bool IsPlaying
    {
        get => isPlaying_;
        set
        {
            if (isPlaying_ == value)
                return;
            (playedBefore_, playingSince_) = (PlayingTime, Time.RealSinceStart);
            isPlaying_ = value;
            EngineEventInfo.IsPlaying = value;
            Log.Info(value ? "Application is playing" : "Application is paused");
            UpdateFocus();
            IsPlayingChanged.isPlaying = value;
            context.events.Invoke<IsPlayingChanged>();
        }
    }

    public bool HasFocus
    {
        get => hasFocus_;
        set
        {
            if (hasFocus_ == value)
                return;
            hasFocus_ = value;
            UpdateFocus();
        }
    }

    /// <summary>Seconds spent playing since the start.</summary>
    public double PlayingTime => isPlaying_ ? playedBefore_ + Time.RealSinceStart - playingSince_ : playedBefore_;

    [DebugMethod]
    public static void ToggleIsPlaying()
    {
        var controller = Context.root.shared.Get<EngineEventController>();
        controller.IsPlaying = !controller.IsPlaying;
    }

    protected override void OnInit()
    {
        engineTimeCanBeTrusted_ = true;
        startMoment_ = previous_ = Time.RealSinceStart;
        EngineEventInfo.fixedDeltaTime = Time.FixedDeltaTime;
        IsPlaying = true;
        context.events.Subscribe<EngineUpdateEvent>(Update);
    }

    private void Update()
    {
        var now = Time.RealSinceStart;
        var passed = (float)(now - previous_);
        previous_ = now;

        if (!engineTimeCanBeTrusted_)
        {
            EngineEventInfo.unscaledDeltaTime = passed;
            EngineEventInfo.exactUnscaledTime += passed;
            EngineEventInfo.deltaTime = Time.Scale * passed;
            EngineEventInfo.exactTime += EngineEventInfo.deltaTime;
        }
        else if (EngineTimeMovesOn())
        {
            EngineEventInfo.unscaledDeltaTime = Time.UnscaledDeltaTime;
            EngineEventInfo.exactUnscaledTime = Time.UnscaledElapsed;
            EngineEventInfo.deltaTime = Time.DeltaTime;
            EngineEventInfo.exactTime = Time.Elapsed;
        }
        else
        {
            engineTimeCanBeTrusted_ = false;
        }

        EngineEventInfo.exactRealtime = now - startMoment_;
        EngineEventInfo.unscaledTime = (float)EngineEventInfo.exactUnscaledTime;
        EngineEventInfo.time = (float)EngineEventInfo.exactTime;
        EngineEventInfo.realtimeSinceStartup = (float)EngineEventInfo.exactRealtime;
    }

    private static bool EngineTimeMovesOn() =>
        Time.UnscaledDeltaTime > 0
        && Time.DeltaTime > 0
        && (float)Time.UnscaledElapsed >= EngineEventInfo.unscaledTime
        && (float)Time.Elapsed >= EngineEventInfo.time;

    private void UpdateFocus()
    {
        var combined = isPlaying_ && hasFocus_;
        if (combined == EngineEventInfo.HasFocus)
            return;
        EngineEventInfo.HasFocus = combined;
        Log.Info(hasFocus_ ? "Application has focus" : "Application lost focus");
        HasFocusChanged.hasFocus = combined;
        context.events.Invoke<HasFocusChanged>();
    }
}
