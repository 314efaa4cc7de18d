/// <summary>The ids of the rows in the table "quarn_quest_type".</summary>
public enum QuarnQuestTypeEnum
{
    WaitTime = 1,
    CollectResources = 2,
    KillEnemy = 3,
    PrepareDefence = 4,
    DefenceBase = 5,
    BuildTurret = 6,
}
