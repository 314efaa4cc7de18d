/// <summary>Developer switches for inspecting game data at run time.</summary>
public static class ContentMapDeveloperSettings
{
    public static bool debug;

    public static bool zeroContentMapInitialCapacity;

    [ResetsStatics]
    private static void ResetStatics() => debug = zeroContentMapInitialCapacity = false;
}
