namespace ExceptionsModule;

/// <summary>
/// Throttles bursts of reports to one each, and redirects reports to the row that their own row passes to. A cycle of redirects is reported
/// once.
/// </summary>
public sealed class ExceptionsFilter
{
    private readonly ExceptionsCounters exceptionsCounters_ = new();

    /// <summary>The chain of rows being redirected, for detecting cycles.</summary>
    private readonly List<int> passing_ = [];

    private bool reportsCircle_;

    /// <summary>Returns true when the report is suppressed or was redirected.</summary>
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
        if (row.Pass.Id <= 0 || reportsCircle_)
            return false;
        Pass(report, row);
        return true;
    }

    private void Pass(in ExceptionArgs report, ExceptionsEntry row)
    {
        if (passing_.Contains(row.Id))
        {
            var rows = string.Join(", ", passing_);
            reportsCircle_ = true;
            Exc.Report(
                ExcMap.RUNTIME_ERROR, "CheckPassEvent exception", report.context,
                exc: new InvalidOperationException($"These rows of \"exceptions\" pass to each other: {rows}."));
            reportsCircle_ = false;
            return;
        }

        passing_.Add(row.Id);
        Exc.Report(new ExceptionArgs(row.Pass.Id, null, "Pass", report.context, report.data, report.exc, report.debug, ""));
        passing_.RemoveAt(passing_.Count - 1);
    }
}

/// <summary>The burst counters, one for each row that is throttled.</summary>
public sealed class ExceptionsCounters
{
    public readonly Dictionary<int, ExceptionCounterItem> CurrentExceptions = [];

    /// <summary>Counts a report of the row, and returns whether it is the one of its burst that gets through.</summary>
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
