namespace ConditionsSharedLogic;

/// <summary>One measured value on its way into the player's state.</summary>
public sealed class ConditionStatus
{
    /// <summary>The object that was measured; 0 for none.</summary>
    public int EntryId;

    /// <summary>Nobody needs the value any more.</summary>
    public bool Remove;
    public long Status;
    public int TypeId;

    public override string ToString() => $"ConditionStatus Status: {Status}, EntryId: {EntryId}, TypeId: {TypeId}, Remove: {Remove}";
}
