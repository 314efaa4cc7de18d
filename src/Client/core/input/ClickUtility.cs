namespace ObrelEngine.Infrastructure;

public enum ClickState
{
    IDLE = 1,
    PRESSED = 2,

    /// <summary>Set only while the click's handlers run.</summary>
    CLICKED = 3,
    HOLDING = 4,
}

/// <summary>
/// Distinguishes a click from a hold. The owner reports press and release; a press that lasts too long or leaves the click area becomes a
/// hold.
/// </summary>
public class ClickUtility<T> : ContextInstance
{
    /// <summary>The owner's object, passed to every handler.</summary>
    public T instance = default!;

    protected InputModel model = null!;

    /// <summary>The deadline until which a release counts as a click.</summary>
    private float clickMoment_;

    public event Action<T>? Clicked;

    /// <summary>The press can no longer be a click.</summary>
    public event Action<T>? ClickFailed;

    public event Action<T>? HoldEnded;

    public event Action<T>? HoldStarted;

    public event Action<T>? HoldStartedByDistance;

    public event Action<T>? HoldStartedByDuration;

    public event Action<T>? Pressed;

    /// <summary>Raised on every release, after the click or the end of the hold.</summary>
    public event Action<T>? Released;

    public ClickState State { get; private set; } = ClickState.IDLE;

    public bool IsPressed => State != ClickState.IDLE;

    protected virtual bool InsideThreshold => true;

    private static float Now => EngineEventInfo.unscaledTime;

    public void Press()
    {
        State = ClickState.PRESSED;
        clickMoment_ = Now + model.clickDurationTreshold;
        Pressed.SafeInvoke(instance);
    }

    public void Release()
    {
        if (State == ClickState.HOLDING)
        {
            HoldEnded.SafeInvoke(instance);
        }
        else if (State == ClickState.PRESSED && Now < clickMoment_ && InsideThreshold)
        {
            State = ClickState.CLICKED;
            Clicked.SafeInvoke(instance);
        }

        clickMoment_ = 0;
        Released.SafeInvoke(instance);
        State = ClickState.IDLE;
    }

    protected override void OnInit()
    {
        model = GetSharedObject<InputModel>();
        context.events.Subscribe<EngineUpdateEvent>(Update);
    }

    protected override void DisposeIfInitialized()
    {
        context.events.Unsubscribe<EngineUpdateEvent>(Update);
        Clicked = ClickFailed = HoldEnded = HoldStarted = HoldStartedByDistance = HoldStartedByDuration = Pressed = Released = null;
    }

    private void Update()
    {
        var tooLong = Now > clickMoment_;
        if (State != ClickState.PRESSED || (!tooLong && InsideThreshold))
            return;
        State = ClickState.HOLDING;
        ClickFailed.SafeInvoke(instance);
        HoldStarted.SafeInvoke(instance);
        (tooLong ? HoldStartedByDuration : HoldStartedByDistance).SafeInvoke(instance);
    }
}
