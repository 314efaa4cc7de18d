using QuarnGameBase;

/// <summary>Sets how fast the mob's running animation plays. Root motion moves the mob, so this is how fast it runs, too.</summary>
public sealed class SetAnimatorRunSpeed : TreeTask
{
    [Stored] public SharedFloat speed = null!;

    protected override TreeStatus OnUpdate()
    {
        if (SceneObject.GetComponent<MobHierarchy>()?.view.View is not { } view)
            return TreeStatus.Failure;
        view.AnimatorModel.RunSpeed = speed.Value;

        // Without a play speed of their own, the other clips would keep the running speed.
        view.AnimatorModel.PlaySpeed ??= 1;
        return TreeStatus.Success;
    }
}
