/// <summary>The framework's own developer switches.</summary>
[DeveloperSettings(1000)]
public static class ZeltroveUtilsDeveloperSettings
{
    /// <summary>Root objects survive scene loads, and each scene replaces the one before it.</summary>
    public static bool singleSceneMode;

    /// <summary>Logs each service that the registry creates lazily.</summary>
    public static bool logLazyInstantiation;

    /// <summary>Mob navigation culls relative to the camera.</summary>
    public static bool localCulling;
}
