/*
 * Carries an error report and, as it is processed, the outcome. A caller fills in a key or an id
 * with the details, and ExceptionsManager then adds the row, the flags and the result texts that
 * ExceptionsReporter uploads. Because it is a struct, a handler gets a copy, and what it assigns
 * to fields there does not reach the manager; only its return value does.
 */
using ExceptionsModule;

/// <summary>One error report on its way from <see cref="Exc"/> to the manager and the uploaders.</summary>
public struct ExceptionArgs
{
    /// <summary>
    /// Zero when the report was made with a key; the manager then finds the row by key and copies
    /// its id here. An id above zero is looked up first.
    /// </summary>
    public int Id;
    public string? key;
    public ExceptionsEntry? exceptionEntry;
    public string? title;
    public object? context;
    public object? data;
    public Exception? exc;
    public bool reported;
    public bool debug;
    public bool ignore;
    /// <summary>
    /// Position in a burst, set by the filter only for rows whose EventCounter is above 1; the log
    /// line shows it as, say, 3/10.
    /// </summary>
    public int count;
    public string? message;
    public string? resultTitle;
    public string? resultMessage;
    public bool processed;
    public bool displayed;
    public bool validForStatistics;
    public bool attachLog;
    public string? previousLog;
    public string? userId;

    public ExceptionArgs(string key, string? title = null, object? context = null)
        : this(key, null, title, context, null, null, false)
    {
    }

    public ExceptionArgs(
        string key, ExceptionsEntry? exceptionEntry, string? title, object? context, object? data, Exception? exc, bool debug)
    {
        this.key = key;
        this.exceptionEntry = exceptionEntry;
        this.title = title;
        this.context = context;
        this.data = data;
        this.exc = exc;
        this.debug = debug;
        // Set in both full constructors, since a default value of the struct has false here and
        // the reporter would refuse it.
        validForStatistics = true;
    }

    public ExceptionArgs(int id, string? title = null, object? context = null)
        : this(id, null, title, context, null, null, false, null)
    {
    }

    public ExceptionArgs(
        int id, ExceptionsEntry? exceptionEntry, string? title, object? context, object? data, Exception? exc, bool debug,
        string? userId)
    {
        Id = id;
        this.exceptionEntry = exceptionEntry;
        this.title = title;
        this.context = context;
        this.data = data;
        this.exc = exc;
        this.debug = debug;
        this.userId = userId;
        validForStatistics = true;
    }

    public override readonly string ToString() =>
        $"Exception {Id} {exceptionEntry?.Title ?? key} : {title} {TextOf(exc)} {TextOf(context)} {TextOf(data)}";

    /// <summary>
    /// A safe ToString for anything a report carries. A destroyed object may throw there; its type name is used then, because reporting
    /// must never throw.
    /// </summary>
    public static string TextOf(object? value)
    {
        try
        {
            return value?.ToString() ?? "";
        }
        catch (Exception)
        {
            // The value cannot be null here, because null gives an empty text above without
            // throwing.
            return value!.GetType().FullName ?? value.GetType().Name;
        }
    }
}
