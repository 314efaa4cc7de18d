/*
 * Static switches that other animation code reads directly: log gates AnimationLog, and
 * cacheHierarchy keeps loaded metadata text.
 */
namespace AnimationsModule;

[DeveloperSettings(1000)]
public static class AnimationDeveloperSettings
{
    public static bool log;
    public static bool disableFallbackToIdle;
    public static bool disableMobsBehaviour;
    public static bool cacheHierarchy;
    public static bool disabled;
    public static bool debugMoneySpawn;
}
