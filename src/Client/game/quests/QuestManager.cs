/*
 * Creates all of a level's quests up front, queues them in row order and makes one at a time
 * current. Each engine update checks the current quest and, once it is complete, ends it and
 * activates the next. An empty queue stops time and raises AllQuestCompletedEvent.
 */
using ObjectsInteractionsModule;
using ObrelEngine.Infrastructure;
using QuarnGameContent;

/// <summary>Runs the quests of a level, one at a time. When none is left, the level is won.</summary>
public sealed class QuestManager : SharedObjectWithDisposeFlagCheck
{
    private readonly Queue<Quest> quests_ = [];
    private QuarnLevelsProvider quarnLevelsProvider_ = null!;

    public Quest? CurrentQuest { get; private set; }

    /// <summary>Starts with the first quest of the current level.</summary>
    public void ActivateQuests()
    {
        ClearQuests();
        // Quests subscribe on creation, so a queued one can already note events, as WaitTimeQuest
        // does with the defence phase.
        foreach (var row in quarnLevelsProvider_.CurrentLevel.QuarnQuestSettings)
            quests_.Enqueue(CreateQuest(row));
        // Also ends a quest still running from before. A level without rows is won at once.
        TryActivateNextQuest();
    }

    /// <returns>False when no quest was left, and the level is won.</returns>
    public bool TryActivateNextQuest()
    {
        EndCurrentQuest();
        if (!quests_.TryDequeue(out var next))
        {
            Time.Scale = 0;
            context.InvokeEventInChildren<AllQuestCompletedEvent>();
            return false;
        }

        // Set before activation, so that listeners to the activation event find the new quest
        // here.
        CurrentQuest = next;
        next.Activate();
        return true;
    }

    /// <summary>Discards the queued quests.</summary>
    public void ClearQuests()
    {
        // Dropping a quest undisposed would leave its subscriptions alive.
        while (quests_.TryDequeue(out var quest))
            quest.Dispose();
    }

    /// <summary>Ends all quests without a win.</summary>
    public void Abort()
    {
        ClearQuests();
        EndCurrentQuest();
    }

    public Quest CreateQuest(QuarnQuestSettingsEntry row) => (QuarnQuestTypeEnum)row.QuestType.Id switch
    {
        QuarnQuestTypeEnum.WaitTime => new WaitTimeQuest(context, row),
        QuarnQuestTypeEnum.CollectResources => new CollectResourcesQuest(context, row),
        QuarnQuestTypeEnum.KillEnemy => new KillEnemyQuest(context, row),
        QuarnQuestTypeEnum.PrepareDefence => new PrepareDefeneQuest(context, row),
        QuarnQuestTypeEnum.DefenceBase => new DefenceBaseQuest(context, row),
        QuarnQuestTypeEnum.BuildTurret => new BuildTurretQuest(context, row),
        _ => throw new ArgumentException("invalid questType", nameof(row.QuestType)),
    };

    protected override void Initialize()
    {
        quarnLevelsProvider_ = GetSharedObject<QuarnLevelsProvider>();
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(OnUpdate));
    }

    protected override void OnDispose()
    {
        ClearQuests();
        // Disposed without Deactivate, so no quest or phase end events are raised here.
        CurrentQuest?.Dispose();
    }

    private void OnUpdate()
    {
        if (CurrentQuest is { IsComplete: true })
            TryActivateNextQuest();
    }

    private void EndCurrentQuest()
    {
        // Deactivation comes first because its listeners may still read CurrentQuest.
        CurrentQuest?.Deactivate();
        CurrentQuest?.Dispose();
        CurrentQuest = null;
    }
}
