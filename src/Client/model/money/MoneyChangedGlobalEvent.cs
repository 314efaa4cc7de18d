namespace MoneySharedLogic;

/// <summary>
/// Raised in every context when a balance changes, immediately and inside the command. The next change replaces {args}, so read them in the
/// handler.
/// </summary>
public sealed class MoneyChangedGlobalEvent : GlobalEvent
{
    public static MoneyChangedEventArgs? args;

    [ResetsStatics]
    private static void ResetStatics() => args = null;
}

public sealed class MoneyChangedEventArgs
{
    /// <summary>The change of the balance; negative when money was spent.</summary>
    public int Value;

    /// <summary>The currency's id.</summary>
    public int Type;

    /// <summary>Changes of one series share this id, which makes them one event for analytics. 0 for none.</summary>
    public int ContinuedEventId;

    /// <summary>The id of the plot or other object where the money was gained or spent, or 0.</summary>
    public int PointId;

    public string? PointType;
}
