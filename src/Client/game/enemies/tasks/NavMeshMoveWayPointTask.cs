/// <summary>Walks to one point of a list. <see cref="SelectNextPoint"/> chooses the next one.</summary>
public sealed class NavMeshMoveWayPointTask : NavMeshBaseTask
{
    [Stored] public SharedVector3List way = null!;

    /// <summary>The index of the point. It wraps round at both ends of the list.</summary>
    [Stored] public SharedInt progress_ = null!;

    protected override void OnStart()
    {
        status_ = TreeStatus.Failure;
        if (way.Value is not { Length: > 0 and var count } points)
            return;
        var index = (progress_.Value % count + count) % count;
        if (!CanGo(points, index))
            return;
        status_ = TreeStatus.Running;
        InitAgent();
        GoOrTeleport(points, ref index);
    }

    protected override TreeStatus OnUpdate() => status_ == TreeStatus.Running && !OnTheMove() ? TreeStatus.Success : status_;
}
