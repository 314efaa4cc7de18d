/*
 * Exposes one developer switch as a static flag that starts false.
 */
namespace ConditionsModule;

[DeveloperSettings(1000)]
public static class ConditionsDeveloperSettings
{
    public static bool LogConditions;
}
