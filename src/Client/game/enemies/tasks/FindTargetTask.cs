using System.Numerics;
using ObrelEngine.Utils;
using QuarnBuildingModule;
using QuarnGameBase;

/// <summary>Chooses the nearest of base and buildings in each tick, and the place from which to attack it. Runs until the base has fallen.</summary>
public sealed class FindTargetTask : TreeTask
{
    /// <summary>The enemy stands at this fraction of its attack distance.</summary>
    private const float StandOffShare = 0.95f;
    private const float SearchStep = 0.5f;

    /// <summary>How far an enemy turns aside, at most; in radians.</summary>
    private const float LargestTurn = 0.5f;

    /// <summary>Written by this task, for a movement task to walk to.</summary>
    [Stored] public SharedVector3 targetPosition = null!;

    private EnemyMobModel enemy_ = null!;
    private PlayerBaseModule playerBaseModule_ = null!;
    private BuildingsManager buildingsManager_ = null!;

    /// <summary>Returns whichever is nearer, the base or the building. A tie goes to the building.</summary>
    public static IEnemyTarget GetNearestTarget(Vector3 enemyPosition, IEnemyTarget playerBase, IEnemyTarget nearestBuilding)
    {
        return DistanceTo(playerBase) < DistanceTo(nearestBuilding) ? playerBase : nearestBuilding;

        float DistanceTo(IEnemyTarget target) => Vector3.Distance(enemyPosition, target.GetTransform(enemyPosition).Position);
    }

    protected override void OnStart()
    {
        enemy_ ??= SceneObject.GetComponent<EnemyMobHierarchy>()!.MobModel;
        playerBaseModule_ ??= enemy_.Context.GetSharedObject<PlayerBaseModule>();
        buildingsManager_ ??= enemy_.Context.GetSharedObject<BuildingsManager>();
    }

    protected override TreeStatus OnUpdate()
    {
        if (playerBaseModule_.PlayerBase.OrNone() is not { IsAlive: true } playerBase)
            return TreeStatus.Failure;
        var position = Transform.Position;
        var building = buildingsManager_.GetNearestAliveBuildngToPoint(position);
        var target = enemy_.Target = building is null ? playerBase : GetNearestTarget(position, playerBase, building);
        targetPosition.Value = FindStandOffPoint(target.GetTransform(position).Position, position);
        return TreeStatus.Running;
    }

    /// <summary>
    /// Figures pass through each other, so those who come the same way would stand in one place, and look like one. Each bends its way a little,
    /// and the less, the nearer it comes.
    /// </summary>
    /// <param name="way">The part of its distance to the target that it has yet to walk.</param>
    private Vector3 TurnAside(Vector3 direction, float way)
    {
        // By the golden ratio, which keeps those apart who come one after the other.
        var share = enemy_.MobId * 0.618034f % 1 * 2 - 1;
        return Vector3.Transform(direction, Quaternion.CreateFromAxisAngle(Vector3.UnitY, share * LargestTurn * Math.Max(way, 0)));
    }

    /// <summary>
    /// The point just within range, close to the line from the target to the enemy. It may lie in the hole that another building cuts into
    /// the navigation mesh; the walk would then end out of range, again and again. So a nearer point is taken where that helps.
    /// </summary>
    private Vector3 FindStandOffPoint(Vector3 target, Vector3 position)
    {
        var standOff = enemy_.AttackDistance * StandOffShare;
        var direction = TurnAside(Vector3Utils.Direction(target, position), 1 - standOff / Vector3.Distance(target, position));
        var reach = enemy_.AttackDistance - (enemy_.Agent.OrNone()?.StoppingDistance ?? 0);
        for (var distance = standOff; distance > 0; distance -= SearchStep)
        {
            var point = target + direction * distance;
            if (NavMesh.Sample(point, float.PositiveInfinity, NavMesh.AllAreas, out var onMesh) && Vector3.Distance(onMesh, target) < reach)
                return point;
        }

        return target + direction * standOff;
    }
}
