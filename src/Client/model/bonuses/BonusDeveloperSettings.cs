/*
 * Holds a static developer flag for bonuses, false until it is set.
 */
namespace Bonuses;

[DeveloperSettings(1000)]
public static class BonusDeveloperSettings
{
    public static bool log;
}
