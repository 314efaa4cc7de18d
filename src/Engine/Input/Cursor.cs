namespace Quarn.Engine;

/// <summary>The mouse cursor. Changes reach the window in the next frame.</summary>
public static class Cursor
{
    /// <summary>Relative mouse mode: the cursor is hidden and kept in the window, and only its movements count.</summary>
    public static bool Locked { get; set; }

    public static bool Visible { get; set; } = true;

    [ResetsStatics]
    private static void ResetStatics() => (Locked, Visible) = (false, true);
}
