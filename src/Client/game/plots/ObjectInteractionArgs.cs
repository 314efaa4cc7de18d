namespace ObjectsInteractionsModule;

/// <summary>Reports that a mob is in an object's zone, or has left it. The sender reuses the instance: copy its values, and do not keep it.</summary>
public sealed class ObjectInteractionArgs
{
    public bool IsOverlapping;

    /// <summary>The id of the interactive object.</summary>
    public int Id;
    public BaseInteractorModel MobModel = null!;
}
