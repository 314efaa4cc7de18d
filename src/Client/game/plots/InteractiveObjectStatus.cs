namespace ObjectsInteractionsModule;

/// <summary>The numbers stand in the player's save.</summary>
public enum InteractiveObjectStatus
{
    /// <summary>Waits for its blockers.</summary>
    Pending = 0,
    Active = 1,
    Completed = 2,
    Locked = 3,
}
