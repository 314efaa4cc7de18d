namespace AdsGameLogic;

/// <summary>An ad was asked for.</summary>
public sealed class ShowAdsGlobalEvent : GlobalEvent;

/// <summary>A tickets button was clicked by a player without tickets, and is about to show an ad.</summary>
public sealed class AdsButtonWithNoTicketsGlobalEvent : GlobalEvent
{
    /// <summary>A handler sets this to keep the ad from being shown.</summary>
    public static bool breakLogic;

    [ResetsStatics]
    private static void ResetStatics() => breakLogic = false;
}

public sealed class AdsTicketsGlobalEvent : GlobalEvent;
