namespace SystemUI;

/// <summary>Messages that float over every screen.</summary>
[Placeholder("on-screen messages")]
public sealed class MessageBroadcaster : SharedObjectWithDisposeFlagCheck
{
    public static void ReportInfo(string message, int fontSize = 0, Color? color = null) => Write(message);

    public static void ReportTechnicalStatys(string message) => Write(message);

    public static void ReportError(
        string message, string description, bool isCritical, int buttonDelay, int exceptionId, string userId, int viewMode) =>
        Write(message);

    private static void Write(string message)
    {
        if (message.Length > 0)
            Log.Info("Report Info {0}", message);
    }
}
