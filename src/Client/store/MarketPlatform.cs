namespace Purchasing;

public enum MarketType
{
    GooglePlay = 0,
    AppStore = 1,
}

public static class MarketPlatform
{
    /// <summary>The market whose product ids this build uses.</summary>
    public static MarketType GetCurrent() => CompileConstants.ANDROID ? MarketType.GooglePlay : MarketType.AppStore;
}
