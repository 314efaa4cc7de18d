using QuarnBuildingModule;
using QuarnGameBase;

/// <summary>Strikes the target.</summary>
public sealed class MeleeAttackBuildingTask : AttackBuildingTask
{
    protected override void Attack(EnemyMobHierarchy attacker)
    {
        var enemy = attacker.MobModel;
        enemy.Target!.TakeBlow(enemy.Context, enemy.Damage, attacker.Transform.Position);
    }
}
