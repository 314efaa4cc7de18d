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
