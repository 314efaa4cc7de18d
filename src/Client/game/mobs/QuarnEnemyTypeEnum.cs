namespace QuarnGameBase;

/// <summary>The ids of the table "mob_types".</summary>
public enum QuarnEnemyTypeEnum
{
    None = 0,
    MeleeEnemy = 1,
    RangeEnemy = 2,
}
