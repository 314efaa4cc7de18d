/*
 * Stands in for kills, using two quest events and a one-second tick. The tick counts only during a
 * kill quest and completes it at 20 seconds. When a completed defence quest is deactivated, 10
 * coins go to the reward.
 */
using ObrelEngine.Infrastructure;

namespace QuarnGameBase;

/// <summary>While no enemies come, kill quests end by themselves and holding out pays the coins that kills would.</summary>
[Placeholder("levels without enemies")]
public sealed class LevelsWithoutEnemies : SharedObjectWithDisposeFlagCheck
{
    private const int killQuestSeconds = 20;
    private const int defenceReward = 10;

    private QuestManager quests = null!;
    private int secondsInQuest;

    protected override void Initialize()
    {
        quests = GetSharedObject<QuestManager>();
        var time = GetSharedObject<ITimeManager>();
        Subscribe(() => time.EachSecondTick += CountSecond, () => time.EachSecondTick -= CountSecond);
        // Gives each activated quest its full 20 seconds.
        Subscribe(context.events.Subscribe<QuestActivatedGlobalEvent>(() => secondsInQuest = 0));
        Subscribe(context.events.Subscribe<QuestDeactivatedGlobalEvent>(Reward));
    }

    private void CountSecond()
    {
        // Adds just what is missing: at 2 of 5 kills, 3. Equality makes this happen once per
        // count.
        if (quests.CurrentQuest is KillEnemyQuest quest && ++secondsInQuest == killQuestSeconds)
            quest.IncreaseProgress(quest.CompleteValue - quest.ProgressValue);
    }

    private void Reward()
    {
        if (quests.CurrentQuest is DefenceBaseQuest { IsComplete: true })
            GetSharedObject<QuarnMoneyManager>().AddMoneyToReward(defenceReward);
    }
}
