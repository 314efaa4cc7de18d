namespace UIActionsBusModule;

/// <summary>A button has acted.</summary>
public sealed class ElementInvokedEvent : GlobalEvent
{
    public static string? elementId;

    /// <summary>Of what the button stands for, 0 for nothing in particular.</summary>
    public static int inGameId;

    [ResetsStatics]
    private static void ResetStatics() => (elementId, inGameId) = (null, 0);
}
