namespace AdsGameLogic;

/// <summary>Raised when showing an ad was requested.</summary>
public sealed class ShowAdsGlobalEvent : GlobalEvent;

/// <summary>Raised when a player without tickets clicks a tickets button, just before the ad is shown.</summary>
public sealed class AdsButtonWithNoTicketsGlobalEvent : GlobalEvent
{
    /// <summary>A handler sets this to keep the ad from being shown.</summary>
    public static bool breakLogic;

    [ResetsStatics]
    private static void ResetStatics() => breakLogic = false;
}

public sealed class AdsTicketsGlobalEvent : GlobalEvent;
