/// <summary>Switches for whoever looks into game data while it is used.</summary>
public static class ContentMapDeveloperSettings
{
    public static bool debug;

    public static bool zeroContentMapInitialCapacity;

    [ResetsStatics]
    private static void ResetStatics() => debug = zeroContentMapInitialCapacity = false;
}
