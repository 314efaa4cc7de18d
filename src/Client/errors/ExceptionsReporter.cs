/*
 * Sends a finished report to the server as a web form. Accepts decides whether a report may go
 * out, and Report checks that again, fills the form, attaches a log if asked and passes it to
 * SendReport. The callback is also run when nothing is sent, so a caller can rely on it after a
 * refusal.
 */
using HttpNetwork;
using ObrelEngine;

namespace ExceptionsModule;

/// <summary>Uploads error reports with the log of this run.</summary>
public sealed class ExceptionsReporter : ReporterBase, IExceptionsReporter
{
    private const int Retries = 2;

    /// <summary>
    /// A processed report goes out only if its row has ShowHandled above 0; a processed one without
    /// a row is refused.
    /// </summary>
    public bool Accepts(in ExceptionArgs report) =>
        report.validForStatistics
        && !(report.processed && report.exceptionEntry is not { ShowHandled: > 0 })
        && ReporterUtils.GetAddress() is not null;

    public void Report(ExceptionArgs report, Action? callback)
    {
        if (!Accepts(report) || ReporterUtils.GetAddress() is not { } address)
        {
            callback.SafeInvoke();
            return;
        }

        var form = GetForm();
        AddField(form, "error", report.resultTitle);
        AddField(form, "error2", report.resultMessage);
        AddField(form, "exception_id", report.Id);
        Log.Info("Sending exception to server...");
        if (report.attachLog)
            AttachLog(form, report.previousLog);
        // Stored before sending starts, so that it is in place whenever the upload ends.
        completeCallback_ = callback;
        SendReport(address, form);
    }

    protected override void Initialize() => retryCount = Retries;

    private static void AttachLog(WebForm form, string? previousLog)
    {
        if (Log.FileTarget is not { } current)
            return;

        // The log of this run comes from its open target, an older one from disk.
        if (string.IsNullOrEmpty(previousLog) || previousLog == current.FilePath)
        {
            AttachLog(form, current.FilePath, current.GetBytes());
            return;
        }

        if (!File.Exists(previousLog))
        {
            // A log that is missing or unreadable does not stop the upload; the form goes out
            // without it.
            Exc.Report(ExcMap.RUNTIME_WARNING, "Previous log doesn't exist", previousLog);
            return;
        }

        try
        {
            AttachLog(form, previousLog, File.ReadAllBytes(previousLog));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "Unable to send previous log", previousLog, exc: failure);
        }
    }
}
