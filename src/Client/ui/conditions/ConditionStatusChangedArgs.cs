namespace Conditions;

/// <summary>One report of a tracker.</summary>
public struct ConditionStatusChangedArgs
{
    /// <summary>The id of the object that was measured; null for condition types without an object.</summary>
    public int? entryId;
    public long status;

    /// <summary>The condition's type. Set by the condition engine, not by the tracker.</summary>
    public CachedContentLink<ConditionTypesEntry> conditionType;

    public ConditionStatusChangedArgs(int entryId, long status) => (this.entryId, this.status) = (entryId, status);

    public ConditionStatusChangedArgs(long status) => this.status = status;

    public static implicit operator ConditionStatusChangedArgs(long status) => new(status);

    /// <summary>The key of the counter that stores this status.</summary>
    public readonly string GeyKey() => ConditionsContentUtils.GetKey(conditionType, entryId);
}

/// <summary>How a report compares with the player's state.</summary>
public enum ConditionStatusState
{
    Undefined = 0,

    /// <summary>No active conditional object depends on it.</summary>
    Obsolete = 1,
    Same = 2,
    Modified = 3,
    New = 4,
}
