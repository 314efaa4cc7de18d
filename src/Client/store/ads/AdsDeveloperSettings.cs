/*
 * Holds developer switches for ads; disableAllAds makes AdPluginControllerBase.AdIsLoaded return
 * true without asking the network.
 */
namespace Ads;

[DeveloperSettings(1000)]
public static class DeveloperSettings
{
    public static bool disableAllAds;
    public static bool disableReception;
}
