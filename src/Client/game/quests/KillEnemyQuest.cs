/*
 * Adds one for each EnemyDieGlobalEvent while active, so shot and swallowed enemies count alike.
 */
using QuarnGameBase;
using QuarnGameContent;

public sealed class KillEnemyQuest : Quest
{
    public KillEnemyQuest(Context context, QuarnQuestSettingsEntry row)
        : base(context, row) => CountEvents<EnemyDieGlobalEvent>();

    public override string GetProgressDescription() => Describe("quest_kill_enemy_description");
}
