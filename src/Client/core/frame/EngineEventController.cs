/*
 * Publishes the frame's clock values, the playing state and the focus through static fields that
 * other code reads. OnInit starts the playing state and subscribes Update, which then refreshes
 * the clocks on each EngineUpdateEvent. Setting IsPlaying or HasFocus leads to UpdateFocus, which
 * merges both flags into one published focus. Changes are announced on the context's bus after the
 * static fields are written.
 */
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Updates <see cref="EngineEventInfo"/> and the playing state. The clock follows the engine's frame time until that first stands still or
/// runs backwards; from then on it adds up the frames itself.
/// </summary>
public sealed class EngineEventController : ContextInstance
{
    private bool hasFocus_;
    private bool isPlaying_;
    private double playedBefore_;
    private double playingSince_;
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
            // PlayingTime depends on this flag, so the total above is taken before it flips.
            // Pausing at 30, after resuming at 10 with 5 already played, stores 5 + 30 - 10 = 25.
            isPlaying_ = value;
            EngineEventInfo.IsPlaying = value;
            Log.Info(value ? "Application is playing" : "Application is paused");
            UpdateFocus();
            // Set before the raise, because handlers read the argument from this field. A focus
            // change caused by the new state has already been announced by then.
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
        startMoment_ = Time.RealSinceStart;
        EngineEventInfo.fixedDeltaTime = Time.FixedDeltaTime;
        // Goes through the setter, so the playing time starts counting here and IsPlayingChanged
        // is raised during initialisation.
        IsPlaying = true;
        context.events.Subscribe<EngineUpdateEvent>(Update);
    }

    private void Update()
    {
        if (!engineTimeCanBeTrusted_)
        {
            // Not real time: a frame is capped, and no wave may pass unseen while the window is dragged or the machine sleeps.
            EngineEventInfo.unscaledDeltaTime = Time.UnscaledDeltaTime;
            // Continues from the last value taken from the engine, so the switch causes no jump.
            EngineEventInfo.exactUnscaledTime += Time.UnscaledDeltaTime;
            EngineEventInfo.deltaTime = Time.Scale * Time.UnscaledDeltaTime;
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
            // Nothing sets this back to true. The frame that detects the stall keeps the previous
            // deltas and times; adding up begins with the next one.
            engineTimeCanBeTrusted_ = false;
        }

        EngineEventInfo.exactRealtime = Time.RealSinceStart - startMoment_;
        EngineEventInfo.unscaledTime = (float)EngineEventInfo.exactUnscaledTime;
        EngineEventInfo.time = (float)EngineEventInfo.exactTime;
        EngineEventInfo.realtimeSinceStartup = (float)EngineEventInfo.exactRealtime;
    }

    /// <summary>
    /// Elapsed times are cast because the stored ones were rounded to float. An unchanged 0.1 as a
    /// double is less than 0.1f and would look like time running backwards; as floats they are
    /// equal and pass.
    /// </summary>
    private static bool EngineTimeMovesOn() =>
        Time.UnscaledDeltaTime > 0
        && Time.DeltaTime > 0
        && (float)Time.UnscaledElapsed >= EngineEventInfo.unscaledTime
        && (float)Time.Elapsed >= EngineEventInfo.time;

    private void UpdateFocus()
    {
        // Focus counts only while playing, so a window change during a pause raises no event, and
        // resuming with the window focused does.
        var combined = isPlaying_ && hasFocus_;
        if (combined == EngineEventInfo.HasFocus)
            return;
        EngineEventInfo.HasFocus = combined;
        Log.Info(hasFocus_ ? "Application has focus" : "Application lost focus");
        HasFocusChanged.hasFocus = combined;
        context.events.Invoke<HasFocusChanged>();
    }
}
