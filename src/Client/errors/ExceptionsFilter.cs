namespace ExceptionsModule;

/// <summary>
/// Lets one report of a burst pass, and sends reports on to other rows. Rows that pass to each other in a circle are
/// reported once.
/// </summary>
public sealed class ExceptionsFilter
{
    private readonly ExceptionsCounters exceptionsCounters_ = new();

    /// <summary>The rows whose reports are being passed on, one inside the other.</summary>
    private readonly List<int> passing = [];

    private bool reportsCircle;

    /// <summary>True when the report ends here.</summary>
    public bool TryIgnore(ref ExceptionArgs report)
    {
        if (report.exceptionEntry is not { } row)
            return false;

        if (row.EventCounter > 1)
        {
            if (!exceptionsCounters_.IsCritical(row))
            {
                report.count = exceptionsCounters_.GetAmount(row.Id);
                return true;
            }

            report.count = row.EventCounter;
        }

        // The report of a circle stays where it is, even if its own row belongs to one.
        if (row.Pass.Id <= 0 || reportsCircle)
            return false;
        Pass(report, row);
        return true;
    }

    private void Pass(in ExceptionArgs report, ExceptionsEntry row)
    {
        if (passing.Contains(row.Id))
        {
            var rows = string.Join(", ", passing);
            reportsCircle = true;
            Exc.Report(
                ExcMap.RUNTIME_ERROR, "CheckPassEvent exception", report.context,
                exc: new InvalidOperationException($"These rows of \"exceptions\" pass to each other: {rows}."));
            reportsCircle = false;
            return;
        }

        passing.Add(row.Id);
        Exc.Report(new ExceptionArgs(row.Pass.Id, null, "Pass", report.context, report.data, report.exc, report.debug, ""));
        passing.RemoveAt(passing.Count - 1);
    }
}

/// <summary>The counters of all rows that have one.</summary>
public sealed class ExceptionsCounters
{
    public readonly Dictionary<int, ExceptionCounterItem> CurrentExceptions = [];

    /// <summary>Counts an event of the row, and tells whether it is the one of its burst that passes.</summary>
    public bool IsCritical(ExceptionsEntry row)
    {
        if (!CurrentExceptions.TryGetValue(row.Id, out var item))
            CurrentExceptions[row.Id] = item = new ExceptionCounterItem(row);
        var isLast = item.greedyCounter.PushError();
        return row.DisplayFirstEvent == 1 ? item.greedyCounter.CurrentAmount == 1 : isLast;
    }

    public int GetAmount(int id) => CurrentExceptions.TryGetValue(id, out var item) ? item.greedyCounter.CurrentAmount : 1;
}

public sealed class ExceptionCounterItem
{
    public readonly ExceptionsEntry entry;
    public readonly GreedyCounter greedyCounter;

    public ExceptionCounterItem(ExceptionsEntry entry)
    {
        this.entry = entry;
        greedyCounter = new GreedyCounter(entry.EventCounter, entry.ResetTimeout);
        greedyCounter.Start();
    }
}
