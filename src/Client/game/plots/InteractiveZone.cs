namespace ObjectsInteractionsModule;

/// <summary>Stands beside the trigger that notices the pit.</summary>
public sealed class InteractiveZone : Component
{
    [Stored] public ObjectInteractionComponent InteractionComponent = null!;

    /// <summary>The object's id and the place of the zone among its zones.</summary>
    public (int EntryId, int Zone) Id;

    internal int index_;
}
