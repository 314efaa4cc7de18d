/// <summary>Walks along a whole list of points, once.</summary>
public sealed class NavMeshPatrolTask : NavMeshBaseTask
{
    [Stored] public SharedVector3List way = null!;

    private int progress_;

    protected override void OnStart()
    {
        progress_ = 0;
        InitAgent();
        // This result only decides whether to walk now: if point 0 is already reached, the first
        // idle update moves on to point 1.
        if (CanGo(way.Value, 0))
            Go();
    }

    protected override TreeStatus OnUpdate()
    {
        if (way.Value is not { } points)
            return TreeStatus.Failure;
        if (OnTheMove())
            return TreeStatus.Running;
        // Trailing teleport markers leave progress_ at Length, so this can reach Length + 1.
        if (++progress_ >= points.Length)
            return TreeStatus.Success;
        Go();
        return TreeStatus.Running;
    }

    private void Go() => GoOrTeleport(way.Value!, ref progress_);
}
