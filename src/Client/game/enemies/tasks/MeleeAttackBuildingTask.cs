using QuarnGameBase;

/// <summary>A melee attack: damages the target directly.</summary>
public sealed class MeleeAttackBuildingTask : AttackBuildingTask
{
    protected override void Attack(EnemyMobHierarchy attacker)
    {
        var enemy = attacker.MobModel;
        enemy.Struck = enemy.Target;
        enemy.Target!.SetDamage(enemy.Damage);
    }
}
