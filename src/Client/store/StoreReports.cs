using ObrelEngine;

namespace Purchasing;

/// <summary>
/// The store's error reports. The store starts before the deploy, and a report without its row in "exceptions" would be neither shown nor
/// classified, so early reports are queued.
/// </summary>
internal static class StoreReports
{
    private static List<ExceptionArgs>? held_;

    public static void Report(string key, string title) => Report(new ExceptionArgs(key, title));

    public static void Report(ExceptionArgs report)
    {
        if (held_ is null)
            Exc.Report(report);
        else
            held_.Add(report);
    }

    /// <summary>Holds reports back until the context has its tables, or ends without them.</summary>
    public static void HoldUntilDeployLoaded(Context context)
    {
        held_ ??= [];
        context.events.Subscribe<DeployLoaded>(Release);
        context.events.Subscribe<ContextDisposed>(Release);
    }

    private static void Release()
    {
        var reports = held_;
        held_ = null;
        reports?.ForEach(Exc.Report);
    }

    [ResetsStatics]
    private static void ResetStatics() => held_ = null;
}
