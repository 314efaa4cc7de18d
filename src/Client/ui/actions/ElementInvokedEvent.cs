namespace UIActionsBusModule;

/// <summary>Raised when a button on the actions bus has run its handler.</summary>
public sealed class ElementInvokedEvent : GlobalEvent
{
    public static string? elementId;

    /// <summary>The id of the game entity that the button represents; 0 for none.</summary>
    public static int inGameId;

    [ResetsStatics]
    private static void ResetStatics() => (elementId, inGameId) = (null, 0);
}
