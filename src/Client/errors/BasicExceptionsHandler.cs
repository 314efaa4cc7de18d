/*
 * Registers Handle with the ExceptionsManager on initialization, so that reports can reach the
 * player. Handle filters a report by its row and settles its text, ShowException unpacks the
 * report and row, and ShowMessage picks the MessageBroadcaster call by view mode. The two Show
 * methods can also be called directly, and then Handle's filters do not apply.
 */
using SystemUI;

namespace ExceptionsModule;

/// <summary>Shows an error report to the player when its row in the table "exceptions" asks for it.</summary>
public sealed class BasicExceptionsHandler : SharedObjectWithDisposeFlagCheck
{
    private const int NoDelay = -1;

    public bool Handle(ExceptionArgs report)
    {
        if (report.exceptionEntry is not { } row)
        {
            Log.Error("Unknown exception {0} (context:{1}, data:{2})", report.Id, report.context, report.data);
            return false;
        }

        // A row with ViewMode 0 or AdminOnly 1 stops here unless it is critical; a critical row
        // goes on whatever those two fields hold.
        if ((row.ViewMode <= 0 || row.AdminOnly != 0) && !row.CheckIsCritical())
            return false;

        // A reporter rarely has words for players; the row's own text does for most.
        if (string.IsNullOrEmpty(report.message) && row.TryGetMessage(out var text))
            report.message = text;
        if (string.IsNullOrEmpty(report.message))
            return false;

        ShowException(report);
        return true;
    }

    public void ShowException(ExceptionArgs report, int buttonDelay = NoDelay)
    {
        // The row is checked again because a direct caller has not passed through Handle.
        if (report.reported || report.exceptionEntry is not { } row)
            return;
        ShowMessage(
            report.message ?? "", row.ViewMode, row.CheckIsCritical(), row.MessageColor, row.MessageSize, buttonDelay, null, row.Id,
            report.userId ?? "");
    }

    public void ShowMessage(
        string message, int viewMode, bool critical = false, string? messageColor = null, int messageSize = 0,
        int buttonDelay = NoDelay, string? description = null, int exceptionId = 0, string userId = "")
    {
        // Cleaned before the switch because all view modes use it; the description is cleaned only
        // for the window, which alone receives it.
        message = WithoutMarks(message);
        switch (viewMode)
        {
            case ExceptionViewType.FloatingMessage:
                // A colour that cannot be parsed is passed as null, and the message still goes
                // out.
                MessageBroadcaster.ReportInfo(message, messageSize, ColorUtils.TryHexToColor(messageColor, out var color) ? color : null);
                break;
            case ExceptionViewType.SideMessage:
                MessageBroadcaster.ReportTechnicalStatys(message);
                break;
            case ExceptionViewType.Window:
                MessageBroadcaster.ReportError(
                    message, WithoutMarks(description ?? ""), critical, buttonDelay, exceptionId, userId, viewMode);
                break;
        }
    }

    protected override void Initialize() => GetSharedObject<ExceptionsManager>().AddDefaultHandler(Handle);

    /// <summary>Removes the placeholders for an error's context and data, which are meant for developers only.</summary>
    private static string WithoutMarks(string text) => text.Replace("%context%", "").Replace("%data%", "");
}
