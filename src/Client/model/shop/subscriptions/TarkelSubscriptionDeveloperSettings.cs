/*
 * Static debug switches; infiniteSubscriptionReward makes CanClaimSubscriptionReward skip its
 * trial and daily limits.
 */
namespace TarkelOffers;

[DeveloperSettings(1000)]
public static class TarkelSubscriptionDeveloperSettings
{
    public static bool? subscribedDebug;
    public static bool? trialDebug;
    public static bool infiniteSubscriptionReward;
}
