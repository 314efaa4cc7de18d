[Placeholder("enemies")]
public sealed class EnemyNavMeshMoveTask : TreeTask
{
    [Stored] public SharedVector3 offset = null!;
    [Stored] public SharedBool dontWait = null!;
    [Stored] public SharedFloat checkPlayerDistance = null!;
    [Stored] public SharedFloat escapFromPlayereDistance = null!;

    protected override TreeStatus OnUpdate() => TreeStatus.Failure;
}
