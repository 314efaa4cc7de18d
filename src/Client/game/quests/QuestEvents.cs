public sealed class QuestActivatedGlobalEvent : GlobalEvent
{
    public static int QuestId;

    [ResetsStatics]
    private static void ResetStatics() => QuestId = 0;
}

/// <summary>The quest is still the current one, and active, while this is raised.</summary>
public sealed class QuestDeactivatedGlobalEvent : GlobalEvent
{
    public static int QuestId;

    [ResetsStatics]
    private static void ResetStatics() => QuestId = 0;
}

public sealed class QuestProgressChangedGlobalEvent : GlobalEvent;

public sealed class BuildingPhaseStartedGlobalEvent : GlobalEvent
{
    /// <summary>In seconds.</summary>
    public static float Duration;

    [ResetsStatics]
    private static void ResetStatics() => Duration = 0;
}

public sealed class BuildingPhaseCompleteEvent : GlobalEvent;

public sealed class DefencePhaseStartedGlobalEvent : GlobalEvent
{
    /// <summary>In seconds.</summary>
    public static float Duration;

    [ResetsStatics]
    private static void ResetStatics() => Duration = 0;
}

public sealed class DefencePhaseCompleteEvent : GlobalEvent;

/// <summary>The level is won.</summary>
public sealed class AllQuestCompletedEvent : GlobalEvent;
