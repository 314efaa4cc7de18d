namespace QuarnGameBase;

/// <summary>Leads from an enemy's collider to its model.</summary>
[Placeholder("enemies")]
public sealed class EnemyMobHierarchy : Component
{
    public EnemyMobModel MobModel = null!;
    public Transform HitPoint = null!;
}
