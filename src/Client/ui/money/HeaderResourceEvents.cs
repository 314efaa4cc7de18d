namespace UIModule;

/// <summary>
/// Asks the header's counter of one currency to show the current amount. Nothing in this game listens: its counters follow the balance by themselves.
/// </summary>
public sealed class UpdateHeaderResourceGlobalEvent : GlobalEvent
{
    public static int id;

    [ResetsStatics]
    private static void ResetStatics() => id = 0;
}

/// <summary>
/// Turns automatic updating of the header's currency counters on or off. Nothing in this game listens: its counters follow the balance by themselves.
/// </summary>
public sealed class AutoUpdateResourcesGlobalEvent : GlobalEvent
{
    public static bool autoUpdate;

    [ResetsStatics]
    private static void ResetStatics() => autoUpdate = false;
}
