/*
 * Holds a developer switch that makes each successful save write a log line.
 */
namespace SaveSystem;

[DeveloperSettings(1000)]
public static class SaveSystemDeveloperSettings
{
    public static bool log;
}
