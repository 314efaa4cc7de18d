namespace Statistics;

/// <summary>
/// The SDKs of outside services. This build has none; a platform that has one sets it before the game starts. Without
/// its SDK a manager does nothing and reports nothing.
/// </summary>
public static class OutsideSdks
{
    public static IAttributionSdk? Attribution { get; set; }

    public static IAnalyticsSdk? Analytics { get; set; }

    public static ISocialSdk? Social { get; set; }

    [ResetsStatics]
    private static void ResetStatics() => (Attribution, Analytics, Social) = (null, null, null);
}
