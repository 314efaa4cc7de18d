namespace SharedModel;

public sealed partial class ConditionCounterSharedModel
{
    /// <summary>No conditional object needs the counter any more, and its removal is on its way. Not part of the state.</summary>
    public bool MarkedForRemove;
}
