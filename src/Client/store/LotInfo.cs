using InappsContent;

namespace Purchasing;

/// <summary>Finds the store's product id of an in-app row.</summary>
public static class LotInfo
{
    public static string GetInappId(InappsEntry entry) => GetInappId(entry, (int)MarketPlatform.GetCurrent());

    /// <param name="platform">A <see cref="MarketType"/>. Any other number is reported, and gives the empty text.</param>
    public static string GetInappId(InappsEntry entry, int platform)
    {
        switch ((MarketType)platform)
        {
            case MarketType.AppStore:
                return entry.AppstoreId ?? "";
            case MarketType.GooglePlay:
                return entry.GoogleplayId ?? "";
            default:
                Exc.Report(ExcMap.CONTENT_MISSING_DATA, "GetInappId not supported " + platform);
                return "";
        }
    }
}
