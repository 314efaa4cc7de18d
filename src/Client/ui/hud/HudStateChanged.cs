namespace Uimodule;

public sealed class HudStateChanged : GlobalEvent
{
    /// <summary>The id of the HUD state that begins.</summary>
    public static int current;

    /// <summary>Its name in the statistics, or that of the last one that had any.</summary>
    public static string? statName;

    [ResetsStatics]
    private static void ResetStatics() => (current, statName) = (0, null);
}
