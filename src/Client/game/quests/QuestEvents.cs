public sealed class QuestActivatedGlobalEvent : GlobalEvent
{
    public static int QuestId;

    [ResetsStatics]
    private static void ResetStatics() => QuestId = 0;
}

/// <summary>Raised when a quest ends. It is still the current one, and active, during the event.</summary>
public sealed class QuestDeactivatedGlobalEvent : GlobalEvent
{
    public static int QuestId;

    [ResetsStatics]
    private static void ResetStatics() => QuestId = 0;
}

public sealed class QuestProgressChangedGlobalEvent : GlobalEvent;

public sealed class BuildingPhaseStartedGlobalEvent : GlobalEvent
{
    /// <summary>The phase's duration, in seconds.</summary>
    public static float Duration;

    [ResetsStatics]
    private static void ResetStatics() => Duration = 0;
}

public sealed class BuildingPhaseCompleteEvent : GlobalEvent;

public sealed class DefencePhaseStartedGlobalEvent : GlobalEvent
{
    /// <summary>The phase's duration, in seconds.</summary>
    public static float Duration;

    [ResetsStatics]
    private static void ResetStatics() => Duration = 0;
}

public sealed class DefencePhaseCompleteEvent : GlobalEvent;

/// <summary>Raised when all quests are complete and the level is won.</summary>
public sealed class AllQuestCompletedEvent : GlobalEvent;
