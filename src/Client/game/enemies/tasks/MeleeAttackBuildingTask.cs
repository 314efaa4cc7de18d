[Placeholder("enemies")]
public sealed class MeleeAttackBuildingTask : TreeTask
{
    protected override TreeStatus OnUpdate() => TreeStatus.Failure;
}
