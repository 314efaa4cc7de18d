namespace SharedModel;

public sealed partial class ConditionCounterSharedModel
{
    /// <summary>True when no conditional object needs the counter any more and its removal is pending. Not part of the saved state.</summary>
    public bool MarkedForRemove;
}
