namespace Conditions;

/// <summary>Pairs a tracker with its condition type, and stamps its reports with that type.</summary>
internal sealed class StatusTrackerHolder(
    IConditionStatusTracker tracker, int id, ConditionTypesEntry? entry, Action<ConditionStatusChangedArgs> statusChanged)
{
    public readonly IConditionStatusTracker tracker = tracker;
    public readonly int id = id;
    public readonly ConditionTypesEntry? entry = entry;

    /// <summary>True when the status counts up to a threshold, so it can be shown as progress.</summary>
    public bool IsCounter => entry?.ComparisonType is ConditionComparisonType.MORE_OR_EQUALS or ConditionComparisonType.MORE;

    public void HandleStatusChanged(ConditionStatusChangedArgs report)
    {
        if (entry is null)
            return;
        report.conditionType = id;
        if (report.entryId.HasValue != entry.HasObjectId)
            Exc.Report(ExcMap.RUNTIME_ERROR, $"Attempt to set entry id for condition {entry.Title} ({id})!");
        statusChanged(report);
    }
}
