namespace Uimodule;

/// <summary>Another window is on the screen now, or none.</summary>
public sealed class GlobalWindowsEvent : GlobalEvent
{
    /// <summary>Its id, 0 for none.</summary>
    public static int currentWindow;

    public static bool AnyWindowOpen => currentWindow != 0;

    [ResetsStatics]
    private static void ResetStatics() => currentWindow = 0;
}

/// <summary>Asks for a window without knowing who manages them.</summary>
public sealed class GlobalWindowRequestEvent : GlobalEvent
{
    /// <summary>0 closes everything.</summary>
    public static int windowId;

    /// <summary>Do not wait until the present window is closed.</summary>
    public static bool force;

    [ResetsStatics]
    private static void ResetStatics() => (windowId, force) = (0, false);
}
