namespace ObrelEngine.Infrastructure;

/// <summary>The modifier keys that are held. Written by the keyboard service.</summary>
public static class PressedKey
{
    public static bool Alt;
    public static bool Ctrl;
    public static bool Shift;
    public static bool Space;

    private static int? alpha_;

    public static event Action? AlphaChanged;

    /// <summary>The number key that is held, in the editor. Flickers from frame to frame.</summary>
    public static int? Alpha
    {
        get => alpha_;
        set
        {
            if (alpha_ == value)
                return;
            alpha_ = value;
            AlphaChanged.SafeInvoke();
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Alt = Ctrl = Shift = Space = false;
        alpha_ = null;
        AlphaChanged = null;
    }
}
