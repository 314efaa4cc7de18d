/*
 * Holds a mutable static flag, false until something sets it.
 */
namespace Statistics;

[DeveloperSettings(1000)]
public static class StatisticsDeveloperSettings
{
    public static bool log;
}
