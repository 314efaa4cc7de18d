namespace QuarnGameBase;

/// <summary>Links an enemy's instance to its model, its physics and the nodes that shots use.</summary>
public sealed class EnemyMobHierarchy : MobHierarchy
{
    public EnemyMobModel MobModel = null!;
    public RigidBody Rigidbody = null!;
    public Collider Collider = null!;

    /// <summary>The point that turrets aim at.</summary>
    public Transform HitPoint = null!;

    /// <summary>Where the enemy's own shots start.</summary>
    public Transform SpawnProjectilePoint = null!;
}
