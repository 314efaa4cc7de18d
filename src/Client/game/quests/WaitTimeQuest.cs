using QuarnGameContent;

/// <summary>A quest to wait for a number of seconds, which count only after the level's first attack has begun.</summary>
public sealed class WaitTimeQuest : Quest
{
    private bool defenceStageStarted_;

    public WaitTimeQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row)
    {
        Subscribe(context.events.Subscribe<DefencePhaseStartedGlobalEvent>(() => defenceStageStarted_ = true));
        CountSeconds();
    }

    public override string GetProgressDescription() => Describe("quest_wait_time_description");

    protected override void Count()
    {
        if (defenceStageStarted_)
            base.Count();
    }
}
