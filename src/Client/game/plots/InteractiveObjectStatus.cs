namespace ObjectsInteractionsModule;

/// <summary>The status of an interactive object. The numbers are stored in the player's save.</summary>
public enum InteractiveObjectStatus
{
    /// <summary>Waits for its blockers.</summary>
    Pending = 0,
    Active = 1,
    Completed = 2,
    Locked = 3,
}
