using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>What enemies attack: the base and the buildings.</summary>
public interface IEnemyTarget
{
    bool IsAlive { get; }

    /// <summary>Where an enemy who stands at this place walks to.</summary>
    Transform GetTransform(Vector3 enemyPos);

    /// <summary>What an enemy who stands at this place aims at.</summary>
    Transform GetHitPoint(Vector3 enemyPos);

    void SetDamage(int damage);
}

public static class EnemyTargets
{
    /// <summary>Damages the target, and shows the blow on the side from which it came.</summary>
    public static void TakeBlow(this IEnemyTarget target, Context context, int damage, Vector3 from)
    {
        target.SetDamage(damage);
        BattleEffects.PlayBlow(context, target, from);
    }
}
