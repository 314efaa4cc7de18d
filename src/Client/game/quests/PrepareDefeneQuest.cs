/*
 * Counts unpaused seconds up to CompleteValue, and announces the building phase's start and end as
 * the quest is activated and deactivated.
 */
using QuarnGameContent;

/// <summary>The quest of the building phase: time to gather and to pay for buildings.</summary>
public sealed class PrepareDefeneQuest : Quest
{
    private const int SkippedSeconds = 3;

    public PrepareDefeneQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row)
    {
        if (QuarnDeveloperSettings.skipBuildingPhase)
            CompleteValue = SkippedSeconds;
        CountSeconds();
    }

    public override string GetProgressDescription() => Describe("quest_prepare_defence_description");

    protected override void OnActivate()
    {
        // Listeners read this static, so it must be set before the event is raised.
        BuildingPhaseStartedGlobalEvent.Duration = CompleteValue;
        context_.events.Invoke<BuildingPhaseStartedGlobalEvent>();
    }

    /// <summary>
    /// Also raised on an abort.
    /// </summary>
    protected override void OnDeactivate() => context_.events.Invoke<BuildingPhaseCompleteEvent>();
}
