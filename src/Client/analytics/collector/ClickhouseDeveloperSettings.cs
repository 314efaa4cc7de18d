/*
 * Holds two switches for the whole process, both false until set.
 */
namespace Clickhouse;

[DeveloperSettings(1000)]
public static class ClickhouseDeveloperSettings
{
    public static bool log;
    public static bool block;
}
