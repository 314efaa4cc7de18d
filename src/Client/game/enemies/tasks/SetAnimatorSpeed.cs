/*
 * Copies the speed variable into the animator model and succeeds in the same update, or fails
 * without a view.
 */
using QuarnGameBase;

/// <summary>Sets how fast the mob plays its clips.</summary>
public sealed class SetAnimatorSpeed : TreeTask
{
    [Stored] public SharedFloat speed = null!;

    protected override TreeStatus OnUpdate()
    {
        if (SceneObject.GetComponent<MobHierarchy>()?.view.View is not { } view)
            return TreeStatus.Failure;
        view.AnimatorModel.PlaySpeed = speed.Value;
        return TreeStatus.Success;
    }
}
