namespace Purchasing;

/// <summary>The built-in list of products, which the store is asked for before the tables are loaded.</summary>
public sealed class InappsList
{
    /// <summary>The <see cref="MarketType"/> that the ids belong to.</summary>
    public int PlatformId;
    public List<InappData>? Inapps;
}

public sealed class InappData
{
    public string id = "";

    /// <summary>Name or number of a <see cref="ProductType"/>.</summary>
    public string? type;
}

public static class InappsListLoader
{
    public const string INAPPS_LIST_FILENAME = "InappsList";

    /// <summary>Loads the list. If the resource is missing or unreadable, reports it and returns null.</summary>
    public static InappsList? GetInapps()
    {
        if (Resources.LoadText(INAPPS_LIST_FILENAME) is not { } text)
        {
            StoreReports.Report(new ExceptionArgs(ExcMap.RUNTIME_WARNING) { data = "Unable to load inapps list: it is null" });
            return null;
        }

        try
        {
            return JsonRecords.Read<InappsList>(text);
        }
        catch (Exception exception)
        {
            StoreReports.Report(new ExceptionArgs(ExcMap.RUNTIME_WARNING) { data = $"Unable to load inapps list:{exception}", exc = exception });
            return null;
        }
    }
}
