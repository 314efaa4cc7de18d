namespace Uimodule;

/// <summary>Raised when another window opens, or the last one closes.</summary>
public sealed class GlobalWindowsEvent : GlobalEvent
{
    /// <summary>The id of the open window; 0 for none.</summary>
    public static int currentWindow;

    public static bool AnyWindowOpen => currentWindow != 0;

    [ResetsStatics]
    private static void ResetStatics() => currentWindow = 0;
}

/// <summary>Requests a window without a reference to the windows manager.</summary>
public sealed class GlobalWindowRequestEvent : GlobalEvent
{
    /// <summary>The window to open; 0 closes all windows.</summary>
    public static int windowId;

    /// <summary>Opens the window at once, instead of waiting until the current one is closed.</summary>
    public static bool force;

    [ResetsStatics]
    private static void ResetStatics() => (windowId, force) = (0, false);
}
