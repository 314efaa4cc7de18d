using System.Numerics;
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure;

public enum InputPhase
{
    None = 0,

    /// <summary>Only in the frame of the press.</summary>
    Start = 1,
    Pressed = 2,

    /// <summary>Only in the frame of the release.</summary>
    Ended = 3,
}

/// <summary>One pointer, a mouse button or a finger, sampled once a frame. Positions are pixels from the lower left corner.</summary>
public sealed class InputInstance : IDisposable
{
    private const uint TracedFrames = 10;

    /// <summary>True while a click on the scene is being dispatched.</summary>
    public bool justClicked;

    /// <summary>A disabled pointer is reset in every frame and raises no events.</summary>
    public bool enabled = true;
    public bool IsIgnoredUI;

    /// <summary>True when the press belongs to a UI element.</summary>
    public bool IsUI;

    /// <summary>The zone in which the press began.</summary>
    public MobileInputType type;

    /// <summary>Dampens the small jump of a finger that moves again after a rest.</summary>
    public bool useDeltaCorrection;

    private readonly TraceList<Vector2> path_ = new(TracedFrames);
    private bool pressInvokePending_;
    private bool releaseInvokePending_;
    private bool resetPending_;
    private float currentTick_;

    public InputInstance(Context context, bool isMouse, int index)
    {
        IsMouse = isMouse;
        Index = index;
        Title = !isMouse ? $"Touch {index + 1}" : index == 0 ? "Left Mouse" : "Right Mouse";
        ClickUtility = new InputClickUtility { instance = this };
        ClickUtility.Init(context);
    }

    public InputClickUtility ClickUtility { get; }

    public bool IsMouse { get; }

    public bool IsMoustLeft => IsMouse && Index == 0;

    public bool IsMoustRight => IsMouse && Index == 1;

    /// <summary>The number of the mouse button or finger.</summary>
    public int Index { get; }

    public string Title { get; }

    public bool Pressed { get; private set; }

    /// <summary>True only in the frame in which the press ended.</summary>
    public bool PressedLastUpdate { get; private set; }

    public InputPhase Phase { get; private set; }

    /// <summary><see cref="Phase"/> as the engine's touch phase: began, stationary while held, else ended.</summary>
    public TouchPhase EnginePhace { get; private set; } = TouchPhase.Ended;

    public Vector2 LastPosition { get; private set; }

    public Vector2 CurrentPosition { get; private set; }

    public Vector2 DeltaPosition { get; private set; }

    /// <summary>Pixels per frame, averaged over the last frames.</summary>
    public float Speed { get; private set; }

    public float MaxDistanceSincePress { get; private set; }

    public float StartPressTime { get; private set; }

    public Vector2 StartPressPosition { get; private set; }

    public float Duration => EngineEventInfo.unscaledTime - StartPressTime;

    /// <summary>True when somebody has consumed this press, so that its click on the scene raises no event.</summary>
    public bool Used { get; set; }

    /// <summary>Polls the device. The resulting events are raised by <see cref="Invoke"/>.</summary>
    public void Update()
    {
        currentTick_ = EngineEventInfo.unscaledTime;
        if (!enabled)
        {
            resetPending_ = true;
            return;
        }

        PressedLastUpdate = false;
        LastPosition = CurrentPosition;
        if (IsMouse)
            MoveTo(Input.PointerPosition, Input.ButtonHeld(Index));
        else
            UpdateTouch();
        UpdateSpeed();
    }

    public void Invoke()
    {
        if (releaseInvokePending_)
        {
            releaseInvokePending_ = false;
            ClickUtility.Release();
        }

        if (pressInvokePending_)
        {
            pressInvokePending_ = false;
            ClickUtility.Press();
        }

        if (resetPending_)
        {
            resetPending_ = false;
            Reset();
        }
    }

    /// <summary>Resets the pointer to idle, releasing a press in progress.</summary>
    public void Reset()
    {
        path_.Clear();
        Speed = 0;
        StartPressTime = 0;
        if (Pressed)
            ClickUtility.Release();
        Pressed = false;
        type = MobileInputType.None;
        IsIgnoredUI = false;
        IsUI = false;
        Phase = InputPhase.None;
        EnginePhace = TouchPhase.Ended;
        Used = false;
    }

    public void Dispose() => ClickUtility.Dispose();

    public override string ToString() => $"InputInstance {Index}{(IsMouse ? " (mouse)" : "")} {Phase}";

    private void UpdateTouch()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.FingerId != Index)
                continue;
            MoveTo(touch.Position, touch.Phase is TouchPhase.Began or TouchPhase.Moved or TouchPhase.Stationary);
            if (touch.Phase is TouchPhase.Began or TouchPhase.Ended)
                DeltaPosition = default;
            else if (touch.Phase == TouchPhase.Moved && useDeltaCorrection)
                DeltaPosition = Damp(DeltaPosition, touch.SecondsSinceChange);
            return;
        }

        // The finger is gone. One that left without a word counts as lifted.
        DeltaPosition = default;
        if (Pressed)
            EndPress();
        else
            resetPending_ = true;
    }

    private void MoveTo(Vector2 position, bool pressed)
    {
        CurrentPosition = position;
        DeltaPosition = CurrentPosition - LastPosition;
        if (pressed && Pressed)
        {
            Phase = InputPhase.Pressed;
            EnginePhace = TouchPhase.Stationary;
            MaxDistanceSincePress = Math.Max(MaxDistanceSincePress, Vector2.Distance(StartPressPosition, CurrentPosition));
        }
        else if (pressed)
        {
            BeginPress();
        }
        else if (Pressed)
        {
            EndPress();
        }
        else
        {
            resetPending_ = true;
        }
    }

    private void BeginPress()
    {
        Pressed = true;
        Phase = InputPhase.Start;
        EnginePhace = TouchPhase.Began;
        MaxDistanceSincePress = 0;
        StartPressTime = currentTick_;
        StartPressPosition = LastPosition = CurrentPosition;
        DeltaPosition = default;
        pressInvokePending_ = true;
    }

    private void EndPress()
    {
        Pressed = false;
        Phase = InputPhase.Ended;
        EnginePhace = TouchPhase.Ended;
        PressedLastUpdate = true;
        releaseInvokePending_ = true;
    }

    private void UpdateSpeed()
    {
        path_.Add(CurrentPosition);
        var way = 0f;
        for (var i = 1; i < path_.Count; i++)
            way += Vector2.Distance(path_[i - 1], path_[i]);
        Speed = way / path_.Count;
    }

    // A finger that sets out again after a rest jumps a little at first.
    private static Vector2 Damp(Vector2 delta, float secondsSinceChange)
    {
        const float rest = 0.08f;
        return secondsSinceChange > rest ? new Vector2(Damp(delta.X), Damp(delta.Y)) : delta;
    }

    private static float Damp(float delta)
    {
        const float jump = 11;
        const float share = 0.2f;
        var size = Math.Abs(delta);
        return size is 0 or > jump ? delta : MathF.CopySign(Math.Max(1, size * share), delta);
    }
}
