[Placeholder("enemies")]
public sealed class FindTargetTask : TreeTask
{
    [Stored] public SharedVector3 targetPosition = null!;

    protected override TreeStatus OnUpdate() => TreeStatus.Failure;
}
