namespace ObjectsInteractionsModule;

/// <summary>One zone of an interactive object. It is on the same scene object as the trigger collider that detects the pit.</summary>
public sealed class InteractiveZone : Component
{
    [Stored] public ObjectInteractionComponent InteractionComponent = null!;

    /// <summary>The object's id and the index of the zone among its zones.</summary>
    public (int EntryId, int Zone) Id;

    internal int index_;
}
