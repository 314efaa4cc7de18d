[Placeholder("enemies")]
public sealed class RangeAttackBuildingTask : TreeTask
{
    protected override TreeStatus OnUpdate() => TreeStatus.Failure;
}
