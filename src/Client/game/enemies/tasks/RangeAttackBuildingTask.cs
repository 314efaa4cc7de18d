using QuarnGameBase;

/// <summary>Throws at the target. Until there are projectiles, the damage arrives at once.</summary>
public sealed class RangeAttackBuildingTask : AttackBuildingTask
{
    protected override void Attack(EnemyMobHierarchy attacker) => attacker.MobModel.Target!.SetDamage(attacker.MobModel.Damage);
}
