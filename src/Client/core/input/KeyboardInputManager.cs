/*
 * Polls the keyboard on each EngineUpdateEvent and turns the result into events and shared state.
 * A pass first refreshes the held modifiers in PressedKey and the model, then walks the key
 * tables, so handlers called from it read this frame's modifiers. Letters and numbers are polled
 * only in the editor, while the model allows hotkeys. Events go out through the inherited Try;
 * hotkey actions are called directly, as part of the release check.
 */
namespace ObrelEngine.Infrastructure;

/// <summary>Raises events for presses and releases of a fixed set of keys, and updates <see cref="PressedKey"/>.</summary>
public sealed class KeyboardInputManager : InputEventBroadcaster
{
    private static readonly KeyCode[] buttonCodes_ =
    [
        KeyCode.F1, KeyCode.F2, KeyCode.F3, KeyCode.F4, KeyCode.F5, KeyCode.F6, KeyCode.F7, KeyCode.F8, KeyCode.F9,
        KeyCode.F10, KeyCode.F11, KeyCode.F12, KeyCode.Insert, KeyCode.Home, KeyCode.PageUp, KeyCode.Delete, KeyCode.End,
        KeyCode.PageDown, KeyCode.Escape, KeyCode.Return, KeyCode.Tab,
    ];

    // Without the keys that steer.
    private static readonly KeyCode[] letterCodes_ =
    [
        KeyCode.Space, KeyCode.Q, KeyCode.E, KeyCode.R, KeyCode.T, KeyCode.Y, KeyCode.U, KeyCode.I, KeyCode.O, KeyCode.P,
        KeyCode.F, KeyCode.G, KeyCode.H, KeyCode.J, KeyCode.K, KeyCode.L, KeyCode.Z, KeyCode.X, KeyCode.C, KeyCode.V,
        KeyCode.B, KeyCode.N, KeyCode.M, KeyCode.LeftAlt, KeyCode.RightAlt,
    ];

    /// <summary>
    /// The value is sent as alpha and stored in PressedKey.Alpha. The 0 key gives 0, so null, not
    /// 0, means that no number is held.
    /// </summary>
    private static readonly (KeyCode Key, int Value)[] alphaCodes_ =
    [
        (KeyCode.Alpha1, 1), (KeyCode.Alpha2, 2), (KeyCode.Alpha3, 3), (KeyCode.Alpha4, 4), (KeyCode.Alpha5, 5),
        (KeyCode.Alpha6, 6), (KeyCode.Alpha7, 7), (KeyCode.Alpha8, 8), (KeyCode.Alpha9, 9), (KeyCode.Alpha0, 0),
        (KeyCode.Minus, 11), (KeyCode.Equals, 12),
    ];

    private readonly Dictionary<KeyCode, Action> hotKeys_ = [];

    /// <summary>A number key; <see cref="InputEventArgs.alpha"/> has its number.</summary>
    public event EventHandler<InputEventArgs>? ButtonAlphaPressed;

    public event EventHandler<InputEventArgs>? ButtonAlphaReleased;

    public event EventHandler<InputEventArgs>? ButtonPressed;

    public event EventHandler<InputEventArgs>? ButtonReleased;

    public bool Enable { get; set; } = true;

    /// <summary>Runs the action at each release of the key. Works on touch devices only, for their "back" key.</summary>
    public void AddHotkey(KeyCode hotKey, Action action)
    {
        // A second action for the same key replaces the first. The key must be in buttonCodes_ to
        // fire, because outside the editor no other table is polled.
        if (CompileConstants.MOBILE && !CompileConstants.EDITOR)
            hotKeys_[hotKey] = action;
    }

    protected override void Initialize()
    {
        base.Initialize();
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(Update));
    }

    protected override void DisposeIfInitialized() => hotKeys_.Clear();

    private void Update()
    {
        // While disabled, PressedKey and the model keep the values of the last pass.
        if (!Enable)
            return;
        UpdateModifiers();
        foreach (var key in buttonCodes_)
            UpdateButton(key);
        if (model.allowHotkeyProcess && CompileConstants.EDITOR)
        {
            foreach (var key in letterCodes_)
                UpdateButton(key);
            UpdateAlpha();
        }

        if (Input.KeyWentUp(KeyCode.KeypadEnter) || Input.KeyWentUp(KeyCode.Return))
            Try(ButtonReleased, new InputEventArgs { keyCode = KeyCode.Return });
    }

    private void UpdateModifiers()
    {
        PressedKey.Shift = model.Shift = Input.KeyHeld(KeyCode.LeftShift) || Input.KeyHeld(KeyCode.RightShift);
        PressedKey.Space = model.Space = Input.KeyHeld(KeyCode.Space);
        PressedKey.Ctrl = Input.KeyHeld(KeyCode.LeftControl) || Input.KeyHeld(KeyCode.RightControl);
        PressedKey.Alt = model.Alt = Input.KeyHeld(KeyCode.LeftAlt) || Input.KeyHeld(KeyCode.RightAlt);
    }

    private void UpdateButton(KeyCode key)
    {
        // Release is tested before press, so a key that did both within one frame is reported as
        // released first. The hotkey action runs ahead of the ButtonReleased handlers.
        if (Input.KeyWentUp(key))
        {
            if (hotKeys_.TryGetValue(key, out var action))
                action();
            Try(ButtonReleased, new InputEventArgs { keyCode = key });
        }

        if (Input.KeyWentDown(key))
            Try(ButtonPressed, new InputEventArgs { keyCode = key });
    }

    private void UpdateAlpha()
    {
        // Cleared first, because the loop only sets it for held keys. With 3 held since the last
        // frame it goes from 3 to null to 3, raising AlphaChanged twice. With 1 and 3 held it ends
        // as 3, the later in the table.
        PressedKey.Alpha = null;
        foreach (var (key, value) in alphaCodes_)
        {
            if (Input.KeyWentUp(key))
                Try(ButtonAlphaReleased, new InputEventArgs { keyCode = key, alpha = value });
            if (Input.KeyWentDown(key))
                Try(ButtonAlphaPressed, new InputEventArgs { keyCode = key, alpha = value });
            // Set after this key's events, so a ButtonAlphaPressed handler does not find the new
            // number in PressedKey.Alpha yet.
            if (Input.KeyHeld(key))
                PressedKey.Alpha = value;
        }
    }
}
