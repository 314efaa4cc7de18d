using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Turns the two pointers into events: left and right mouse button on desktops, the first two fingers elsewhere.
/// A click comes before the <see cref="PointerUp"/> of its release.
/// </summary>
public class InputManager : InputEventBroadcaster
{
    private const int Pointers = 2;
    private const int FramesOfAnExclusiveClick = 2;

    private EngineScreenSizeTracker screenSizeTracker_ = null!;
    private Camera? raycastCamera_;

    /// <summary>For how many more frames release and click events are suppressed.</summary>
    private int lockNextClick_;

    /// <summary>Raised for a click that hits a scene object.</summary>
    public event EventHandler<InputEventArgs>? ObjectClicked;

    public event EventHandler<InputEventArgs>? PointerDown;

    public event EventHandler<InputEventArgs>? PointerUp;

    /// <summary>Raised for a click outside the UI, with the left button or a finger.</summary>
    public event EventHandler<InputEventArgs>? PointerClicked;

    public event EventHandler<InputEventArgs>? PointerClickedOnUi;

    public event EventHandler<InputEventArgs>? PointerHoldEnd;

    public event EventHandler<InputEventArgs>? PointerHoldStart;

    public event EventHandler<InputEventArgs>? Scroll;

    public event EventHandler<InputEventArgs>? MouseRightClick;

    /// <summary>Raised when this frame's input has been processed.</summary>
    public event Action? Updated;

    /// <summary>Enables touch zones, scrolling and <see cref="Updated"/>. Pointer events are raised either way.</summary>
    public bool Enabled { get; set; }

    /// <summary>A flag for callers; this class does not read it.</summary>
    public bool EnabledKey { get; set; }

    /// <summary>Null except on touch devices.</summary>
    public MobileInput? MobileInput { get; private set; }

    /// <summary>Sets the camera for raycasting clicks. Without one, <see cref="ObjectClicked"/> is never raised.</summary>
    public void SetRaycastCamera(Camera? camera) => raycastCamera_ = camera;

    public Vector2 GetMove()
    {
        var move = MobileInput?.move ?? default;
        if (model.allowHotkeyProcess && (MobileInput is null || CompileConstants.EDITOR))
            move += new Vector2(Input.RawAxis(EngineInputAxis.Horizontal), Input.RawAxis(EngineInputAxis.Vertical));
        return move;
    }

    public Vector2 GetRotate() =>
        MobileInput?.rotate ?? new Vector2(Input.RawAxis(EngineInputAxis.MouseX), Input.RawAxis(EngineInputAxis.MouseY));

    /// <summary>
    /// Claims the click that has just begun, if exactly one pointer is freshly pressed: release and click events are then suppressed in
    /// this frame and the next.
    /// </summary>
    public bool TryGetExclusiveClick()
    {
        var fresh = 0;
        foreach (var instance in model.InputInstances)
            if (instance.Phase != InputPhase.None && instance.StartPressTime != 0 && instance.Duration <= model.clickDurationTreshold)
                fresh++;
        if (fresh != 1)
            return false;
        lockNextClick_ = FramesOfAnExclusiveClick;
        return true;
    }

    protected override void Initialize()
    {
        base.Initialize();
        Enabled = true;
        screenSizeTracker_ = GetSharedObject<EngineScreenSizeTracker>();
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(EngineUpdate));
        Subscribe(context.events.Subscribe<HasFocusChanged>(HandleFocus));
        Subscribe(context.events.Subscribe<ScreenSizeChangedEvent>(HandleResize));
        HandleResize();

        var isMouse = CompileConstants.EDITOR || CompileConstants.STANDALONE;
        for (var i = 0; i < Pointers; i++)
            model.InputInstances.Add(new InputInstance(context, isMouse, i));

        // Hears of a press before we do, so that its zone is known to the handlers of PointerDown.
        if (CompileConstants.MOBILE)
            MobileInput = new MobileInput(model);

        foreach (var instance in model.InputInstances)
        {
            instance.ClickUtility.Pressed += HandlePress;
            instance.ClickUtility.Released += HandleReleased;
            instance.ClickUtility.Clicked += HandleClicked;
            instance.ClickUtility.HoldStarted += HandleHoldStarted;
            instance.ClickUtility.HoldEnded += HandleHoldEnded;
        }

        InitializeInput();
    }

    protected virtual void InitializeInput()
    {
    }

    /// <summary>Runs once a frame, when the pointers are done.</summary>
    protected virtual bool ProcessCustomEvents() => false;

    protected override void OnDispose()
    {
        raycastCamera_ = null;
        MobileInput?.Dispose();
    }

    private void EngineUpdate()
    {
        if (lockNextClick_ > 0)
            lockNextClick_--;
        for (var i = 0; i < model.InputInstances.Count; i++)
        {
            var instance = model.GetInstance(i);
            instance.Update();
            instance.Invoke();
        }

        ProcessCustomEvents();
        if (!Enabled)
            return;
        if (MobileInput?.Update() != true)
            HandleScroll();
        Updated.SafeInvoke();
    }

    private void HandlePress(InputInstance instance) => Try(PointerDown, instance);

    private void HandleReleased(InputInstance instance)
    {
        if (lockNextClick_ == 0)
            Try(PointerUp, instance);
        instance.IsUI = false;
    }

    private void HandleHoldStarted(InputInstance instance) => Try(PointerHoldStart, instance);

    private void HandleHoldEnded(InputInstance instance) => Try(PointerHoldEnd, instance);

    private void HandleClicked(InputInstance instance)
    {
        if (instance.IsUI)
        {
            if (lockNextClick_ == 0)
                Try(PointerClickedOnUi, instance);
            return;
        }

        instance.justClicked = true;
        if (instance.Used)
            return;

        var args = new InputEventArgs { touch = instance, pointerPosition = instance.CurrentPosition };
        if (!instance.IsMoustRight && FindObject(instance.CurrentPosition, out var hit))
        {
            args.hit = hit;
            if (lockNextClick_ == 0)
                Try(ObjectClicked, args);
        }

        if (lockNextClick_ == 0)
            Try(instance.IsMoustRight ? MouseRightClick : PointerClicked, args);
        instance.justClicked = false;
    }

    private bool FindObject(Vector2 pixel, out RayHit hit)
    {
        hit = default;
        if (!raycastCamera_.Exists() || !raycastCamera_.PixelRect.Contains(pixel))
            return false;
        var start = raycastCamera_.Transform.Position;
        var farthest = raycastCamera_.ScreenToWorld(new Vector3(pixel, raycastCamera_.FarClip));
        return Physics.Raycast(new Ray(start, Vector3.Normalize(farthest - start)), raycastCamera_.FarClip, out hit);
    }

    private void HandleScroll()
    {
        if (Scroll is null)
            return;
        var turned = Input.Axis(EngineInputAxis.MouseScrollWheel);
        if (turned != 0)
            Scroll(this, new InputEventArgs { pointerPosition = Input.PointerPosition, scrollDelta = turned });
    }

    private void HandleFocus()
    {
        // A handler may end the context, which clears the list.
        for (var i = 0; i < model.InputInstances.Count; i++)
            model.GetInstance(i).Reset();
    }

    private void HandleResize() => model.Center = new Vector2(Screen.Width, Screen.Height) * 0.5f;
}
