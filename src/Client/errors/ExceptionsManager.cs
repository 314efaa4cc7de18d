using System.Collections.Concurrent;
using ObrelEngine;

namespace ExceptionsModule;

/// <summary>Handles an error report. Returns true when it has handled or shown it.</summary>
public delegate bool ExceptionHandler(ExceptionArgs report);

/// <summary>
/// Processes every error report: finds its row, filters bursts, calls handlers, writes the log line and publishes the
/// result. All of this happens on the main thread; other threads write a line and hand their reports over.
/// </summary>
public sealed class ExceptionsManager : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Limits recursion: a failing listener is reported, and fails again on that report.</summary>
    private const int MaxNesting = 8;

    private readonly Dictionary<string, List<ExceptionHandler>> customHandlers_ = [];
    private readonly List<ExceptionHandler> defaultHandlers_ = [];
    private readonly ExceptionsFilter filter_ = new();
    private readonly ConcurrentQueue<(ExceptionArgs Report, string Stack)> waiting_ = new();
    private int nesting_;

    public event Action? CriticalExceptionReceived;

    /// <summary>Raised with the finished report.</summary>
    public event Action<ExceptionArgs>? ExceptionReceived;

    /// <summary>Adds a handler that shows reports. Default handlers run when no other handler has handled the report.</summary>
    public void AddDefaultHandler(ExceptionHandler handler) => defaultHandlers_.Add(handler);

    /// <summary>Adds a handler for the given keys. All handlers of a key run, the last one first.</summary>
    public void AddHandler(ExceptionHandler handler, params string[]? keys)
    {
        foreach (var key in keys ?? [])
        {
            if (!customHandlers_.TryGetValue(key, out var handlers))
                customHandlers_[key] = handlers = [];
            handlers.Add(handler);
        }
    }

    public void RemoveHandler(ExceptionHandler handler)
    {
        foreach (var handlers in customHandlers_.Values)
            handlers.RemoveAll(other => other == handler);
    }

    protected override void Initialize() => Exc.ExceptionReceived += Receive;

    protected override void DisposeIfInitialized()
    {
        ProcessWaiting();
        Exc.ExceptionReceived -= Receive;
        defaultHandlers_.Clear();
    }

    private void Receive(ExceptionArgs report)
    {
        if (MainThread.IsCurrent)
        {
            Process(report, null);
            return;
        }

        Log.Error("{0}", report);
        waiting_.Enqueue((report, report.exc is null ? StackTraceUtils.GetReporterStack() : ""));
        MainThread.Post(ProcessWaiting);
    }

    private void ProcessWaiting()
    {
        while (waiting_.TryDequeue(out var next))
            Process(next.Report, next.Stack);
    }

    /// <param name="stack">The stack trace of the reporting thread; null for the current one.</param>
    private void Process(ExceptionArgs report, string? stack)
    {
        if (nesting_ == MaxNesting)
        {
            EngineConsole.Write($"Reports cause each other without end; this one is dropped: {report}");
            return;
        }

        nesting_++;
        try
        {
            FindRow(ref report);
            if (report.exceptionEntry is { } row)
            {
                Handle(ref report, row);
            }
            else
            {
                Log.Error("Missing entry for exception {0}", string.IsNullOrEmpty(report.key) ? report.Id : report.key);
                if (report.exc is not null)
                    Log.Exception(report.exc);
            }

            WriteLine(ref report, stack);
            ExceptionReceived.SafeInvoke(report);
            ExceptionGlobalEvent.args = report;
            context.InvokeEventInParents<ExceptionGlobalEvent>();
        }
        finally
        {
            nesting_--;
        }
    }

    private void FindRow(ref ExceptionArgs report)
    {
        if (context.content.GetExceptions() is not { } table)
            return;

        if (report.Id > 0 && table.TryGetValue(report.Id, out var row))
        {
            report.exceptionEntry = row;
            report.key = row.Title;
            return;
        }

        if (string.IsNullOrEmpty(report.key))
            return;

        report.exceptionEntry = table.FindByTitle(report.key);
        if (report.exceptionEntry is null)
            Log.Error("Unable to find exception entry for {0}", report.key);
        else
            report.Id = report.exceptionEntry.Id;
    }

    private void Handle(ref ExceptionArgs report, ExceptionsEntry row)
    {
        if (filter_.TryIgnore(ref report))
        {
            report.processed = true;
            return;
        }

        if (string.IsNullOrEmpty(report.key))
            Log.Error("Unable to handle exception {0}", report);
        else if (customHandlers_.TryGetValue(report.key, out var handlers))
            report.processed |= Run(Enumerable.Reverse(handlers), report);

        if (row.CheckIsCritical() && !report.processed)
            CriticalExceptionReceived.SafeInvoke();
        if (!report.processed || row.ShowHandled > 0)
            report.displayed |= Run(defaultHandlers_, report);
    }

    /// <summary>Runs all handlers, whatever each one does. True when one has handled the report.</summary>
    private static bool Run(IEnumerable<ExceptionHandler> handlers, ExceptionArgs report)
    {
        var taken = false;
        foreach (var handler in handlers.ToArray())
        {
            try
            {
                taken |= handler(report);
            }
            catch (Exception failure)
            {
                Log.Exception(failure);
            }
        }

        return taken;
    }

    private static void WriteLine(ref ExceptionArgs report, string? stack)
    {
        var row = report.exceptionEntry;
        var place = report.context is null ? "" : " in " + ExceptionArgs.TextOf(report.context);
        report.resultMessage = string.Concat(
        [
            report.processed ? "Handled " : "Unhandled ",
            report.displayed ? "Displayed " : "",
            row?.EventCounter >= 2 ? $" {report.count}/{row.EventCounter}" : "",
            report.debug ? " [DEBUG]" : "",
            $" Exception id:{report.Id}",
            string.IsNullOrEmpty(report.key) ? "" : " key:" + report.key,
            row is null ? " (missing entry)" : "",
            $" {row?.Title} message: {ExceptionArgs.TextOf(report.data)}{place} ",
            report.exc?.ToString() ?? stack ?? StackTraceUtils.GetReporterStack(),
        ]);
        report.resultTitle = string.IsNullOrEmpty(report.title) ? $"Exception id:{report.Id}{place}" : report.title;

        const string format = "{0} ; {1}";
        switch (report.GetLogType())
        {
            case LogKind.Log:
                Log.Info(format, report.resultTitle, report.resultMessage);
                break;
            case LogKind.Warning:
                Log.Warning(format, report.resultTitle, report.resultMessage);
                break;
            default:
                Log.Error(format, report.resultTitle, report.resultMessage);
                break;
        }
    }
}
