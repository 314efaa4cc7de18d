namespace ExceptionsModule;

/// <summary>Look-ups in the table "exceptions", whose rows say how each report is handled.</summary>
public static class ExceptionsEntryExtension
{
    public static bool CheckIsCritical(this ExceptionsEntry row) => row.IsCritical == 1 || row.Type == ExceptionType.Critical;

    /// <summary>The table, or null while no deploy has loaded: reports can come before that.</summary>
    public static OrderedDictionary<int, ExceptionsEntry>? GetExceptions(this Content? content) =>
        content is not null && content.TryGetMap(typeof(ExceptionsEntry), out var map) ? (OrderedDictionary<int, ExceptionsEntry>)map : null;

    /// <summary>The first row whose title is the key.</summary>
    public static ExceptionsEntry? FindByTitle(this OrderedDictionary<int, ExceptionsEntry> table, string? key)
    {
        for (var i = 0; i < table.Count; i++)
        {
            var row = table.GetAt(i).Value;
            if (row.Title == key)
                return row;
        }

        return null;
    }
}

public static class ExceptionArgsType
{
    /// <summary>The report's log level. A report without a row is an error.</summary>
    public static LogKind GetLogType(this in ExceptionArgs report) => report.exceptionEntry switch
    {
        null => LogKind.Error,
        var row when row.CheckIsCritical() => LogKind.Error,
        { Type: ExceptionType.Error } => LogKind.Error,
        { Type: ExceptionType.Info } => LogKind.Log,
        _ => LogKind.Warning,
    };
}
