/// <summary>
/// The entry point for all error reports. A report is processed, logged and published before the call returns, and reporting never throws.
/// </summary>
public static class Exc
{
    /// <summary>Raised for each report; the exceptions manager subscribes. Without subscribers, reports are written to the log.</summary>
    public static event Action<ExceptionArgs>? ExceptionReceived;

    public static void Report(
        string exceptionKey, string? title = null, object? context = null, object? data = null, Exception? exc = null,
        bool debug = false) =>
        Report(new ExceptionArgs(exceptionKey, null, title, context, data, exc, debug));

    public static void Report(
        int exceptionId, string? title = null, object? context = null, object? data = null, Exception? exc = null,
        bool debug = false, string userId = "") =>
        Report(new ExceptionArgs(exceptionId, null, title, context, data, exc, debug, userId));

    public static void Report(ExceptionArgs args)
    {
        var received = ExceptionReceived;
        if (received is null)
        {
            WriteToLog(args);
            return;
        }

        try
        {
            received(args);
        }
        catch (Exception failure)
        {
            WriteToLog(args);
            Log.Exception(failure);
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => ExceptionReceived = null;

    private static void WriteToLog(in ExceptionArgs args)
    {
        if ((args.exc ?? args.data as Exception ?? args.context as Exception) is { } exception)
            Log.Exception(exception);
        Log.Error(
            "No subscribers to exception {0} {1} {2} {3}",
            args.key ?? args.Id.ToString(),
            args.title,
            ExceptionArgs.TextOf(args.context),
            ExceptionArgs.TextOf(args.data));
    }
}
