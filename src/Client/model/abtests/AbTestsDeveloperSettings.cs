/*
 * Overrides the chance roll of A/B tests: true wins, false loses, null leaves it random.
 */
namespace AbTestsSharedModule;

[DeveloperSettings(1000)]
public static class AbTestsDeveloperSettings
{
    public static bool? forceAbTest;
}
