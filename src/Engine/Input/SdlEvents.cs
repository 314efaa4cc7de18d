/*
 * Turns SDL's events into calls on the input queue, and carries some engine state back to SDL.
 * Read does both: it first brings text input, cursor and screen saver into line with what the
 * engine wants, then passes the pending events one by one to Take, which sorts them by type.
 * Fields remember what single events leave out: the other axis of the stick, the numbers of the
 * fingers, the last pointer position and button release. One gamepad is open at a time, and it
 * must be closed before the gamepad subsystem is stopped, as Dispose does.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Carries the window's events into the input queue, in pixels from the lower left corner.</summary>
internal sealed unsafe class SdlEvents : IDisposable
{
    /// <summary>
    /// An axis reaches from -32768 to 32767, so the lowest value comes out a hair below -1; Input
    /// caps the stick's length at 1.
    /// </summary>
    private const float FullStick = short.MaxValue;

    // Far quicker than any double click.
    private const ulong EchoNanoseconds = 15_000_000;

    // As long as most systems wait after the last key.
    private const ulong ScreenStaysOnNanoseconds = 300_000_000_000;

    /// <summary>
    /// Only borrowed: Dispose does not destroy it, so it has to outlive the last call of Read.
    /// </summary>
    private readonly SDL_Window* window;
    private readonly InputQueue queue;

    // A finger's number is its place here: SDL's own ids only grow.
    private readonly List<SDL_FingerID?> fingers = [];
    /// <summary>
    /// Set only once the subsystem has started, so that Dispose stops it exactly once, and not at
    /// all after a failed start.
    /// </summary>
    private bool hearsGamepads;
    /// <summary>
    /// Before the first release its button is 0, which no real press has, so nothing counts as an
    /// echo of it.
    /// </summary>
    private SDL_MouseButtonEvent lastRelease;
    private SDL_Gamepad* gamepad;
    private ulong? lastGamepadUse;
    /// <summary>
    /// What SDL was last asked for, not what it reports.
    /// </summary>
    private (bool Locked, bool Visible) cursor = (false, true);
    private Vector2 stick;
    /// <summary>
    /// NaN equals nothing, so the first position is passed on wherever it is.
    /// </summary>
    private Vector2 pointer = new(float.NaN);

    /// <summary>
    /// Without gamepads the rest still works: the failure is only a warning, and Input.Rumble
    /// returns false as long as no callback is set.
    /// </summary>
    public SdlEvents(SDL_Window* window, InputQueue queue)
    {
        this.window = window;
        this.queue = queue;
        try
        {
            // Those that are plugged in already are reported like new ones.
            Sdl.Start(SDL_InitFlags.SDL_INIT_GAMEPAD);
            hearsGamepads = true;
            Input.Motors = Rumble;
        }
        catch (SdlException failure)
        {
            EngineConsole.Warn($"No gamepads: {failure.Message}");
        }
    }

    /// <summary>Polls the window's events. With a timeout, it first waits that long for an event.</summary>
    public void Read(int waitMilliseconds = 0)
    {
        FollowTextFields();
        FollowCursor();
        FollowGamepad();
        SDL_Event next;
        // The wait takes the event off SDL's queue, so it has to be handled here; the loop below
        // would not see it again.
        if (waitMilliseconds > 0 && SDL_WaitEventTimeout(&next, waitMilliseconds))
            Take(next);
        while (SDL_PollEvent(&next))
            Take(next);
    }

    public void Dispose()
    {
        CloseGamepad();
        if (hearsGamepads)
            Sdl.Stop(SDL_InitFlags.SDL_INIT_GAMEPAD);
        hearsGamepads = false;
    }

    private void Take(in SDL_Event next)
    {
        // Stands before the switch so that gamepad buttons without a key code keep the screen on,
        // too.
        if (IsGamepadUse(next))
            lastGamepadUse = next.common.timestamp;
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Application.Quit();
                break;

            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                queue.Focus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                queue.Focus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                queue.Minimise(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                queue.Minimise(false);
                break;
            // The queue throws on a width or height of 0, so such sizes are left out here.
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED when next.window is { data1: > 0, data2: > 0 }:
                queue.Resize(next.window.data1, next.window.data2);
                break;

            // The condition belongs to the press alone: repeats are dropped, while releases pass.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !next.key.repeat:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                queue.Key(SdlKeys.Of(next.key.key, next.key.scancode), next.key.down, SdlKeys.AtPlace(next.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                queue.Text(Marshal.PtrToStringUTF8((nint)next.text.text) ?? "");
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                MovePointer(next.motion.x, next.motion.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(next.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                queue.Wheel(next.wheel.y);
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                TakeFinger(next.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TakeFinger(next.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TakeFinger(next.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(next.tfinger, TouchPhase.Canceled);
                break;

            // Further gamepads stay closed while one is open.
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED when gamepad == null:
                gamepad = SDL_OpenGamepad(next.gdevice.which);
                break;
            // A removed gamepad sends no last movement, so the stick is centred by hand; otherwise
            // the player would go on walking.
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED when gamepad != null && SDL_GetGamepadID(gamepad) == next.gdevice.which:
                CloseGamepad();
                queue.Stick(stick = default);
                OpenOtherGamepad();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP
                when next.gbutton.Button == SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH:
                queue.Key(KeyCode.GamepadSouth, next.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP
                when next.gbutton.Button == SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START:
                queue.Key(KeyCode.GamepadStart, next.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when gamepad != null && SDL_GetGamepadID(gamepad) == next.gaxis.which:
                TakeAxis((SDL_GamepadAxis)next.gaxis.axis, next.gaxis.value / FullStick);
                break;

            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !next.adevice.recording:
                AudioOutput.NoteRemoved();
                break;
        }
    }

    // Only while somebody types: an input method for Chinese would swallow the movement keys.
    private void FollowTextFields()
    {
        if (Gui.WantsKeyboard == SDL_TextInputActive(window))
            return;
        Sdl.Check(Gui.WantsKeyboard ? SDL_StartTextInput(window) : SDL_StopTextInput(window));
    }

    private void FollowCursor()
    {
        if (cursor == (Cursor.Locked, Cursor.Visible))
            return;
        // Stored before the calls, so that a failure is reported once per change and not at every
        // Read.
        cursor = (Cursor.Locked, Cursor.Visible);
        if (!SDL_SetWindowRelativeMouseMode(window, cursor.Locked) || !(cursor.Visible ? SDL_ShowCursor() : SDL_HideCursor()))
            EngineConsole.Warn($"The cursor stays as it is: {SDL_GetError()}");
    }

    // Keys and mouse keep the screen on by themselves; a gamepad does not.
    private void FollowGamepad()
    {
        // Null until a gamepad is used, which makes the comparison false. After a use at 10 s, the
        // screen is kept on until just before 310 s.
        bool isInUse = SDL_GetTicksNS() - lastGamepadUse < ScreenStaysOnNanoseconds;
        if (SDL_ScreenSaverEnabled() == isInUse)
            _ = isInUse ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    // Sticks tremble a little while nobody touches them.
    private static bool IsGamepadUse(in SDL_Event next) =>
        next.Type is SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN
        || (next.Type is SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION && Math.Abs(next.gaxis.value / FullStick) > Input.StickDeadZone);

    private bool Rumble(float strength, float seconds)
    {
        // Half strength gives 32767 for both motors; the clamp keeps the cast from overflowing.
        ushort speed = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);

        // For SDL, no time at all means for ever.
        return gamepad != null && SDL_RumbleGamepad(gamepad, speed, speed, (uint)Math.Max(seconds * 1000, 1));
    }

    private void TakeButton(in SDL_MouseButtonEvent change)
    {
        if (!change.down)
            lastRelease = change;
        else if (IsEcho(change))
            return;
        // Queued before the button, so that the click lands where it was made: Input holds back a
        // movement that follows a button until the next frame.
        MovePointer(change.x, change.y);
        if (change.which == SDL_TOUCH_MOUSEID)
            queue.ButtonForFinger(change.down);
        else if (ButtonOf(change.button) is { } button)
            queue.Button(button, change.down);
    }

    // An X11 window manager that looks at clicks first plays them again, and SDL then tells a very short one twice.
    private bool IsEcho(in SDL_MouseButtonEvent press) =>
        press.button == lastRelease.button && press.x == lastRelease.x && press.y == lastRelease.y
        && press.timestamp - lastRelease.timestamp < EchoNanoseconds;

    /// <summary>
    /// Null for extra buttons, since the queue throws on numbers above 2.
    /// </summary>
    private static int? ButtonOf(int button) => button switch
    {
        SDL_BUTTON_LEFT => 0,
        SDL_BUTTON_RIGHT => 1,
        SDL_BUTTON_MIDDLE => 2,
        _ => null,
    };

    // SDL counts window units from the top; the topmost row is height - 1 here, inside of everything that ends at the upper edge.
    private void MovePointer(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(window);
        var position = new Vector2(x * density, PixelSize().Y - 1 - y * density);
        // Button events repeat the position. Queued again after a click, it would wait for the
        // next frame and hold up everything behind it.
        if (position == pointer)
            return;
        pointer = position;
        queue.Pointer(position);
    }

    private void TakeFinger(in SDL_TouchFingerEvent finger, TouchPhase phase)
    {
        // With fingers 0 and 1 down, lifting the first frees place 0 for the next finger, so the
        // list grows only to the most fingers down at once.
        int number = fingers.IndexOf(finger.fingerID);
        if (number < 0)
        {
            // A finger whose start was not seen has no number, so the rest of its events are
            // dropped.
            if (phase != TouchPhase.Began)
                return;
            number = fingers.IndexOf(null);
            if (number < 0)
            {
                number = fingers.Count;
                fingers.Add(null);
            }
            fingers[number] = finger.fingerID;
        }
        if (phase is TouchPhase.Ended or TouchPhase.Canceled)
            fingers[number] = null;

        var size = PixelSize();
        // Finger positions are fractions of the window, so they need no pixel density: at a height
        // of 600, y = 0.25 becomes 449.
        queue.Touch(number, phase, new Vector2(finger.x * size.X, size.Y - 1 - finger.y * size.Y));
    }

    /// <summary>
    /// SDL reports one axis at a time, with y pointing down. X = 1 followed by Y = -0.5 queues (1,
    /// 0), then (1, 0.5). Other axes are ignored.
    /// </summary>
    private void TakeAxis(SDL_GamepadAxis axis, float value)
    {
        if (axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX)
            stick.X = value;
        else if (axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY)
            stick.Y = -value;
        else
            return;
        queue.Stick(stick);
    }

    private Vector2 PixelSize()
    {
        int width, height;
        Sdl.Check(SDL_GetWindowSizeInPixels(window, &width, &height));
        return new Vector2(width, height);
    }

    /// <summary>
    /// A gamepad plugged in while another was open has had its event already, so it must be looked
    /// up here.
    /// </summary>
    private void OpenOtherGamepad()
    {
        using var others = SDL_GetGamepads();
        if (others is { Count: > 0 })
            gamepad = SDL_OpenGamepad(others[0]);
    }

    private void CloseGamepad()
    {
        if (gamepad != null)
            SDL_CloseGamepad(gamepad);
        // Lets the next added gamepad be opened, and makes a second call harmless.
        gamepad = null;
    }
}
