/*
 * Holds the switch that SharedLogWrapper.LogDiff checks before logging a diff.
 */
namespace SharedModel;

[DeveloperSettings(0)]
public static class SharedLogicDeveloperSettings
{
    public static bool logDiffs;
}
