using QuarnGameBase;

/// <summary>Strikes the target.</summary>
public sealed class MeleeAttackBuildingTask : AttackBuildingTask
{
    protected override void Attack(EnemyMobHierarchy attacker) => attacker.MobModel.Target!.SetDamage(attacker.MobModel.Damage);
}
