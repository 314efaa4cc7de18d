namespace ObjectsInteractionsModule;

/// <summary>A mob is in an object's zone, or has left it. The sender uses it again: keep nothing but its values.</summary>
public sealed class ObjectInteractionArgs
{
    public bool IsOverlapping;

    /// <summary>Of the object.</summary>
    public int Id;
    public BaseInteractorModel MobModel = null!;
}
