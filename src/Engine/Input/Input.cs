using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// The state of all input devices, constant for the entire frame. Input that the developer GUI captures is hidden from the game, except for touches,
/// since developer tools show and read them.
/// </summary>
public static class Input
{
    internal const int KeyCount = (int)KeyCode.Right + 1;
    internal const int ButtonCount = 3;

    internal const float StickDeadZone = 0.2f;

    private static readonly Switches Keys = new(KeyCount);
    private static readonly Switches Places = new(KeyCount);
    private static readonly Switches Buttons = new(ButtonCount);
    private static readonly List<Finger> Fingers = [];
    private static readonly List<Touch> FrameTouches = [];
    private static readonly List<char> Typed = [];
    private static readonly HashSet<string> UnknownAxes = [];
    private static InputQueue? queue;
    private static int frame = 1;
    private static bool pointerIsKnown;
    private static Vector2 pointerMoved;
    private static float wheelTurned;

    /// <summary>In pixels, from the lower left corner.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>The first gamepad's stick, its dead zone taken out.</summary>
    public static Vector2 Stick { get; private set; }

    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(FrameTouches);

    public static ReadOnlySpan<char> TypedText => Gui.WantsKeyboard ? default : Device.TypedText;

    /// <summary>0 is the left button, 1 the right, 2 the middle one.</summary>
    public static bool ButtonHeld(int button) => !Gui.WantsPointer && Device.ButtonHeld(button);

    public static bool KeyHeld(KeyCode key) => !Gui.WantsKeyboard && Device.KeyHeld(key);

    public static bool KeyWentDown(KeyCode key) => !Gui.WantsKeyboard && Keys.IsOn((int)key) && Keys.ChangedIn(frame, (int)key);

    public static bool KeyWentUp(KeyCode key) => !Gui.WantsKeyboard && !Keys.IsOn((int)key) && Keys.ChangedIn(frame, (int)key);

    /// <summary>The same as <see cref="RawAxis"/>: no device here needs smoothing.</summary>
    public static float Axis(string name) => RawAxis(name);

    /// <summary>"Horizontal" and "Vertical" are -1, 0 or 1; "Mouse X" and "Mouse Y" the pixels moved, "Mouse ScrollWheel" the notches turned in this frame.</summary>
    public static float RawAxis(string name)
    {
        switch (name)
        {
            case "Horizontal": return Direction(KeyCode.Right, KeyCode.D) - Direction(KeyCode.Left, KeyCode.A);
            case "Vertical": return Direction(KeyCode.Up, KeyCode.W) - Direction(KeyCode.Down, KeyCode.S);
            case "Mouse X": return pointerMoved.X;
            case "Mouse Y": return pointerMoved.Y;
            case "Mouse ScrollWheel": return Gui.WantsPointer ? 0 : Device.Wheel;
        }
        if (UnknownAxes.Add(name))
            EngineConsole.Warn($"There is no input axis \"{name}\"; it stays 0.");
        return 0;
    }

    /// <summary>Rumbles the first gamepad, with a strength from 0 to 1. Returns false if there is none that can.</summary>
    public static bool Rumble(float strength, float seconds) => Motors?.Invoke(strength, seconds) ?? false;

    /// <summary>The callback behind <see cref="Rumble"/>, set by the owner of the gamepad.</summary>
    internal static Func<float, float, bool>? Motors { get; set; }

    /// <summary>False until a mouse has moved: devices with fingers alone have none.</summary>
    internal static bool HasPointer => pointerIsKnown;

    /// <summary>True when the mouse button is only emulated from a touch. Code that handles both must not count it twice.</summary>
    internal static bool IsPointerAFinger { get; private set; }

    /// <summary>True in the frame in which everything was released because the focus went or the window is minimised: that is no click.</summary>
    internal static bool IsInterrupted { get; private set; }

    internal static void Start(InputQueue source) => queue = source;

    /// <summary>
    /// Applies the queued events in order. An event that would change the same key or button twice in one frame waits for the next, with all that
    /// follow it, and so does the first movement after a button: a quick click is held for one frame, where it was made.
    /// </summary>
    internal static void Update()
    {
        frame++;
        IsInterrupted = false;
        pointerMoved = default;
        wheelTurned = 0;
        Typed.Clear();
        Fingers.RemoveAll(static finger => finger.Phase is TouchPhase.Ended or TouchPhase.Canceled);
        foreach (ref var finger in CollectionsMarshal.AsSpan(Fingers))
            finger.Phase = TouchPhase.Stationary;

        if (queue != null)
        {
            int taken = 0;
            foreach (ref readonly var next in queue.Waiting)
            {
                if (!queue.IsTooLate(taken) && !Take(next))
                    break;
                taken++;
            }
            queue.RemoveFirst(taken);
        }
        ListTouches();
    }

    /// <summary>Applies an event. Returns false, with nothing changed, when it has to wait for the next frame.</summary>
    private static bool Take(in InputEvent next)
    {
        switch (next.Kind)
        {
            case InputEventKind.Key:
                if (!Keys.TrySet(frame, next.Code, next.On))
                    return false;
                Places.Force(frame, (int)next.Place, next.On);
                return true;

            case InputEventKind.Button:
                if (!Buttons.TrySet(frame, next.Code, next.On))
                    return false;
                IsPointerAFinger = next.IsFinger;
                return true;

            case InputEventKind.Pointer:
                if (Buttons.AnyChangedIn(frame))
                    return false;
                if (pointerIsKnown)
                    pointerMoved += next.Value - PointerPosition;
                pointerIsKnown = true;
                PointerPosition = next.Value;
                return true;

            case InputEventKind.Wheel:
                wheelTurned += next.Value.Y;
                return true;

            case InputEventKind.Touch:
                return TakeTouch(next);

            case InputEventKind.Stick:
                Stick = WithoutDeadZone(next.Value);
                return true;

            case InputEventKind.Text:
                Typed.AddRange(next.Text.AsSpan());
                return true;

            case InputEventKind.Focus:
                if (!next.On && !TryReleaseAll())
                    return false;
                Application.Focus(next.On);
                return true;

            case InputEventKind.Minimise:
                // A minimised game runs no whole frames, so the releases are shown in one before.
                if (next.On && (!TryReleaseAll() || IsInterrupted))
                    return false;
                Application.Minimise(next.On);
                return true;

            default:
                Screen.Resize((int)next.Value.X, (int)next.Value.Y);
                return true;
        }
    }

    private static bool TakeTouch(in InputEvent next)
    {
        int index = 0;
        while (index < Fingers.Count && Fingers[index].Id != next.Code)
            index++;

        if (next.Phase == TouchPhase.Began)
        {
            if (index < Fingers.Count)
                return Fingers[index].Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
            Fingers.Add(new Finger(next.Code, next.Value, TouchPhase.Began, Time.UnscaledElapsed, 0));
            return true;
        }
        if (index == Fingers.Count)
            return true;

        ref var finger = ref CollectionsMarshal.AsSpan(Fingers)[index];
        if (finger.Phase == TouchPhase.Began)
            return false;
        if (finger.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            return true;

        double now = Time.UnscaledElapsed;
        float pause = finger.Phase == TouchPhase.Stationary ? (float)(now - finger.ChangedAt) : finger.Pause;
        finger = finger with { Position = next.Value, Phase = next.Phase, ChangedAt = now, Pause = pause };
        return true;
    }

    private static void ListTouches()
    {
        FrameTouches.Clear();
        foreach (var finger in Fingers)
        {
            float since = finger.Phase == TouchPhase.Stationary ? (float)(Time.UnscaledElapsed - finger.ChangedAt) : finger.Pause;
            FrameTouches.Add(new Touch(finger.Id, finger.Position, finger.Phase, since));
        }
    }

    private static bool TryReleaseAll()
    {
        if (Keys.AnyOnSince(frame) || Buttons.AnyOnSince(frame))
            return false;
        Keys.ReleaseAll(frame);
        Places.ReleaseAll(frame);
        Buttons.ReleaseAll(frame);
        foreach (ref var finger in CollectionsMarshal.AsSpan(Fingers))
            finger.Phase = TouchPhase.Canceled;
        Stick = default;
        IsInterrupted = Keys.AnyChangedIn(frame) || Buttons.AnyChangedIn(frame) || Fingers.Count > 0;
        return true;
    }

    private static int Direction(KeyCode arrow, KeyCode letter) =>
        !Gui.WantsKeyboard && (Places.IsOn((int)arrow) || Places.IsOn((int)letter)) ? 1 : 0;

    private static Vector2 WithoutDeadZone(Vector2 value)
    {
        float length = value.Length();
        return length <= StickDeadZone ? default : value / length * Math.Min((length - StickDeadZone) / (1 - StickDeadZone), 1);
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        queue = null;
        Motors = null;
        frame = 1;
        Keys.Clear();
        Places.Clear();
        Buttons.Clear();
        Fingers.Clear();
        FrameTouches.Clear();
        Typed.Clear();
        UnknownAxes.Clear();
        pointerIsKnown = false;
        IsPointerAFinger = false;
        IsInterrupted = false;
        pointerMoved = default;
        wheelTurned = 0;
        PointerPosition = default;
        Stick = default;
    }

    /// <summary>The unfiltered input, for the developer GUI, from which nothing is hidden.</summary>
    internal static class Device
    {
        /// <summary>Notches turned in this frame.</summary>
        public static float Wheel => wheelTurned;

        public static ReadOnlySpan<char> TypedText => CollectionsMarshal.AsSpan(Typed);

        public static bool ButtonHeld(int button) => Buttons.IsOn(button);

        public static bool KeyHeld(KeyCode key) => Keys.IsOn((int)key);
    }

    /// <param name="Pause">How long the finger had rested before the change of this frame.</param>
    private record struct Finger(int Id, Vector2 Position, TouchPhase Phase, double ChangedAt, float Pause);
}
