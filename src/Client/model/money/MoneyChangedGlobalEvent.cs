namespace MoneySharedLogic;

/// <summary>
/// Raised in every context, inside the command and at the moment of the change. The next change replaces
/// <see cref="args"/>: read them while the event is raised.
/// </summary>
public sealed class MoneyChangedGlobalEvent : GlobalEvent
{
    public static MoneyChangedEventArgs? args;

    [ResetsStatics]
    private static void ResetStatics() => args = null;
}

public sealed class MoneyChangedEventArgs
{
    /// <summary>Below 0 when money was spent.</summary>
    public int Value;

    /// <summary>The money's id.</summary>
    public int Type;

    /// <summary>Changes of one series share this id, which makes them one event for analytics. 0 for none.</summary>
    public int ContinuedEventId;

    /// <summary>The place in the game that caused the change. 0 for none.</summary>
    public int PointId;

    public string? PointType;
}
