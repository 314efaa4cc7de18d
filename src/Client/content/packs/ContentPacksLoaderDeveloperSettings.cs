/// <summary>
/// Switches for the pack code; while enabled is null, the player's level decides.
/// </summary>
[DeveloperSettings(1000)]
public static class ContentPacksLoaderDeveloperSettings
{
    public static bool disableDeleteObsoleteCacheFiles;
    public static bool log;
    public static bool? enabled;
}
