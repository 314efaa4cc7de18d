namespace ConditionsSharedLogic;

/// <summary>One measured value for conditions, to be stored in the player's state.</summary>
public sealed class ConditionStatus
{
    /// <summary>The id of the object that was measured; 0 for none.</summary>
    public int EntryId;

    /// <summary>Removes the stored value, because it is no longer needed.</summary>
    public bool Remove;
    public long Status;
    public int TypeId;

    public override string ToString() => $"ConditionStatus Status: {Status}, EntryId: {EntryId}, TypeId: {TypeId}, Remove: {Remove}";
}
