using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>What enemies attack: the base and the buildings.</summary>
public interface IEnemyTarget
{
    bool IsAlive { get; }

    /// <summary>Returns the transform that an enemy at this position walks to.</summary>
    Transform GetTransform(Vector3 enemyPos);

    /// <summary>Returns the transform that an enemy at this position aims at.</summary>
    Transform GetHitPoint(Vector3 enemyPos);

    void SetDamage(int damage);
}
