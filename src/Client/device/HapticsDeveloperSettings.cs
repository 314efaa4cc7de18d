/*
 * Holds the switch that makes IHapticController.Vibrate log requests, including throttled ones.
 */
namespace Haptics;

[DeveloperSettings(1000)]
public static class HapticsDeveloperSettings
{
    public static bool log;
}
