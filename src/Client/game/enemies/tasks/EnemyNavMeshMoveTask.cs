using System.Numerics;
using ObrelEngine.Utils;
using QuarnGameBase;

/// <summary>Walks to a point that may move, and keeps away from a pit that could swallow the enemy.</summary>
public sealed class EnemyNavMeshMoveTask : NavMeshMoveTask
{
    /// <summary>The enemy notices a pit whose rim is nearer than this.</summary>
    [Stored] public SharedFloat checkPlayerDistance = null!;

    /// <summary>How far from the rim the enemy flees. With more than <see cref="checkPlayerDistance"/> it flees, turns back and flees again.</summary>
    [Stored] public SharedFloat escapFromPlayereDistance = null!;

    private EnemyMobModel enemy_ = null!;
    private QuarnPrototypeToSharedBridge bridge_ = null!;

    protected override void OnStart()
    {
        enemy_ ??= SceneObject.GetComponent<EnemyMobHierarchy>()!.MobModel;
        bridge_ ??= enemy_.Context.GetSharedObject<QuarnPrototypeToSharedBridge>();
        base.OnStart();
    }

    protected override TreeStatus OnUpdate()
    {
        if (!dontWait.Value)
            SetDestination(bridge_.PlayerQuarn.OrNone() is { } pit && CheckPlayerQuarnNear(pit) ? GetEscapeDistinationPoint(pit) : offset.Value);
        return base.OnUpdate();
    }

    private bool CheckPlayerQuarnNear(PlayerQuarn pit) =>
        pit.Level >= enemy_.Level && Vector3.Distance(pit.Transform.Position, Transform.Position) < checkPlayerDistance.Value + pit.QuarnScale;

    private Vector3 GetEscapeDistinationPoint(PlayerQuarn pit) =>
        pit.Transform.Position + Vector3Utils.Direction(pit.Transform.Position, Transform.Position) * (escapFromPlayereDistance.Value + pit.QuarnScale);
}
