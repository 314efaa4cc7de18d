namespace Uimodule;

/// <summary>Raised when a HUD state is applied.</summary>
public sealed class HudStateChanged : GlobalEvent
{
    /// <summary>The id of the HUD state that begins.</summary>
    public static int current;

    /// <summary>The state's name for analytics, or that of the last state that had one.</summary>
    public static string? statName;

    [ResetsStatics]
    private static void ResetStatics() => (current, statName) = (0, null);
}
