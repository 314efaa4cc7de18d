namespace UIModule;

/// <summary>The header's counter of one money should show the present amount.</summary>
public sealed class UpdateHeaderResourceGlobalEvent : GlobalEvent
{
    public static int id;

    [ResetsStatics]
    private static void ResetStatics() => id = 0;
}

/// <summary>Whether the header's counters follow the player's money by themselves.</summary>
public sealed class AutoUpdateResourcesGlobalEvent : GlobalEvent
{
    public static bool autoUpdate;

    [ResetsStatics]
    private static void ResetStatics() => autoUpdate = false;
}
