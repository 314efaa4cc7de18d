/*
 * Passes the target, damage and speed to the projectile module, whenever the base class's attack
 * timer calls Attack.
 */
using QuarnGameBase;

/// <summary>Throws a projectile at the target.</summary>
public sealed class RangeAttackBuildingTask : AttackBuildingTask
{
    private ProjectileModule projectileModule_ = null!;

    protected override void OnStart()
    {
        // Has to run first: it sets hierarchy_, through which the module is looked up.
        base.OnStart();
        projectileModule_ ??= hierarchy_.MobModel.Context.GetSharedObject<ProjectileModule>();
    }

    protected override void Attack(EnemyMobHierarchy attacker)
    {
        var enemy = attacker.MobModel;
        projectileModule_.SpawnEnemyProjectile(attacker.SpawnProjectilePoint.Position, enemy.Target!, enemy.Damage, enemy.ProjectileSpeed);
    }
}
