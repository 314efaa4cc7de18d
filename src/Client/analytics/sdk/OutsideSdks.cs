namespace Statistics;

/// <summary>
/// The SDKs of outside services. This build has none, and without its SDK a manager does nothing and reports nothing. A platform that has
/// some sets them from <see cref="Scenes.Loaded"/>, each time the first scene has been loaded: loading it empties these properties.
/// </summary>
public static class OutsideSdks
{
    public static IAttributionSdk? Attribution { get; set; }

    public static IAnalyticsSdk? Analytics { get; set; }

    public static ISocialSdk? Social { get; set; }

    [ResetsStatics]
    private static void ResetStatics() => (Attribution, Analytics, Social) = (null, null, null);
}
