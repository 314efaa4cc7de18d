/*
 * Counts unpaused seconds up to CompleteValue, and announces the defence phase's start and end as
 * the quest is activated and deactivated.
 */
using QuarnGameContent;

/// <summary>The quest of the defence phase: the base must survive until the time is up.</summary>
public sealed class DefenceBaseQuest : Quest
{
    private const int SkippedSeconds = 5;

    public DefenceBaseQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row)
    {
        if (QuarnDeveloperSettings.skipDefencePhase)
            CompleteValue = SkippedSeconds;
        CountSeconds();
    }

    public override string GetProgressDescription() => Describe("quest_defence_base_description");

    protected override void OnActivate()
    {
        // Listeners read this static, so it must be set before the event is raised.
        DefencePhaseStartedGlobalEvent.Duration = CompleteValue;
        context_.events.Invoke<DefencePhaseStartedGlobalEvent>();
    }

    /// <summary>
    /// Also raised on an abort.
    /// </summary>
    protected override void OnDeactivate() => context_.events.Invoke<DefencePhaseCompleteEvent>();
}
