namespace Quarn.Engine;

/// <summary>The mouse's arrow. The window follows with the next frame.</summary>
public static class Cursor
{
    /// <summary>It stays in the window, unseen, and only its movements count.</summary>
    public static bool Locked { get; set; }

    public static bool Visible { get; set; } = true;

    [ResetsStatics]
    private static void ResetStatics() => (Locked, Visible) = (false, true);
}
