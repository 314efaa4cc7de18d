/*
 * Holds static switches, false until set, that change how bundles are read, copied and textured.
 */
namespace ObrelBundles;

[DeveloperSettings(1000)]
public static class BundlesDeveloperSettings
{
    public static bool cacheHierarchy;
    public static bool logInstanceDisable;
    public static bool allowEngineRaycast;
    public static bool simpleShader;
    public static bool skipExternalTextures;
}
