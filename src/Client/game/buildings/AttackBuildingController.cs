using System.Numerics;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using QuarnGameBase;

namespace QuarnBuildingModule;

/// <summary>A building that picks an enemy in its range and attacks it as often as its grade allows.</summary>
public abstract class AttackBuildingController : BuildingController
{
    private const int MaxColliders = 512;

    protected EnemyMobModel? target_;

    private readonly Collider[] colliders_ = new Collider[MaxColliders];

    /// <summary>Tenths of a second since the last attack.</summary>
    private int attackTimer_;

    protected AttackBuildingController(Context context, BuildingComponent hierarchy) : base(context, hierarchy)
    {
        var time = context.GetSharedObject<ITimeManager>();
        Subscribe(() => time.EachOneTenthSecondTick += OnTick, () => time.EachOneTenthSecondTick -= OnTick);
    }

    /// <summary>The head that turns to aim at the current grade, or null.</summary>
    public Transform? Head => Math.Min(Grade, Component.Heads.Length) is > 0 and var grade ? Component.Heads[grade - 1] : null;

    /// <summary>True when there is a target that can be attacked. It stays valid after it has left the range.</summary>
    public bool HasValidTarget => target_ is not null && CanBeAttacked(target_);

    protected abstract bool CheckAttackReadyConditions();

    protected abstract void Attack();

    /// <summary>Returns the nearest attackable enemy in range, measured along the ground, or null.</summary>
    protected EnemyMobModel? FindNearestEnemy(Vector3 center, float range, Predicate<EnemyMobModel>? condition = null)
    {
        EnemyMobModel? nearest = null;
        var least = float.MaxValue;
        var found = colliders_.AsSpan(0, Physics.OverlapSphere(center, range, colliders_));
        foreach (var collider in found)
        {
            if (collider.SceneObject.GetComponent<EnemyMobHierarchy>()?.MobModel is not { } enemy)
                continue;
            if (!CanBeAttacked(enemy) || condition?.Invoke(enemy) == false)
                continue;
            var distance = Vector3Utils.GroundDistanceSquared(enemy.Transform!.Position, center);
            if (distance < least)
                (nearest, least) = (enemy, distance);
        }

        found.Clear();
        return nearest;
    }

    private static bool CanBeAttacked(EnemyMobModel enemy) => enemy is { IsAlive: true, IsGrabed: false, Transform: not null };

    private void OnTick()
    {
        if (GamePause.IsTimeStopped || !IsAlive || GradeEntry is not { } grade)
            return;
        attackTimer_++;
        if (!HasValidTarget)
            target_ = FindNearestEnemy(Component.Transform.Position, grade.Range);
        if (target_ is null || attackTimer_ < grade.AttackDelay || !CheckAttackReadyConditions())
            return;
        attackTimer_ = 0;
        Attack();
    }
}
