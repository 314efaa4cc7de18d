/// <summary>Walks to one point.</summary>
public class NavMeshMoveTask : NavMeshBaseTask
{
    /// <summary>The destination, in world space.</summary>
    [Stored] public SharedVector3 offset = null!;

    /// <summary>When true, the task succeeds at once while the mob keeps walking.</summary>
    [Stored] public SharedBool dontWait = null!;

    protected override void OnStart()
    {
        InitAgent();
        SetDestination(offset.Value);
    }

    protected override TreeStatus OnUpdate() => !dontWait.Value && OnTheMove() ? TreeStatus.Running : TreeStatus.Success;

    protected override void OnEnd()
    {
        if (!dontWait.Value)
            base.OnEnd();
    }
}
