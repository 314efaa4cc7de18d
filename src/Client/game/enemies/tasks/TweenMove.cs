using System.Numerics;
using AnimationsModule;
using QuarnGameBase;

/// <summary>Moves a node in a straight line, ignoring the navigation mesh. Its agent stays off until the next navigation task.</summary>
public sealed class TweenMove : TreeTask
{
    private const float ReachedDistance = 0.1f;

    /// <summary>The node to move. A tree file cannot name it: bind a variable, and set that from code.</summary>
    [Stored] public SharedTransform agent = null!;

    /// <summary>The destination. The origin counts as unset.</summary>
    [Stored] public SharedVector3 position = null!;

    /// <summary>Units per second.</summary>
    [Stored] public SharedFloat speed = null!;

    private TreeStatus status_;
    private AnimatorModel? animatorModel_;
    private EnemyMobModel? enemy_;
    private Tween? tween_;

    protected override void OnStart()
    {
        status_ = TreeStatus.Failure;
        if (agent.Value.OrNone() is not { } node || position.Value.LengthSquared() < 1e-10f)
            return;
        var distance = Vector3.Distance(node.Position, position.Value);
        if (distance < ReachedDistance)
            status_ = TreeStatus.Success;
        else if (speed.Value > 0)
            Move(node, distance / speed.Value);
    }

    protected override TreeStatus OnUpdate() => agent.Value.Exists() ? status_ : TreeStatus.Failure;

    protected override void OnEnd() => Abort();

    private void Move(Transform node, float seconds)
    {
        node.SceneObject.GetComponent<NavMeshAgent>()?.Enabled = false;
        node.LookAt(position.Value);
        var hierarchy = node.SceneObject.GetComponent<MobHierarchy>();
        animatorModel_ = hierarchy?.view.View?.AnimatorModel;
        animatorModel_?.WalkSpeed = speed.Value;

        // A grab only pauses the tree, and the tween would drag the enemy out of the pit.
        enemy_ = (hierarchy as EnemyMobHierarchy)?.MobModel;
        enemy_?.Grabbed += Abort;
        tween_ = node.MoveTo(position.Value, seconds).With(Ease.Linear).OnComplete(() => Finish(TreeStatus.Success));
        status_ = TreeStatus.Running;
    }

    private void Abort()
    {
        if (status_ != TreeStatus.Running)
            return;
        tween_?.Kill();
        Finish(TreeStatus.Failure);
    }

    private void Finish(TreeStatus status)
    {
        status_ = status;
        animatorModel_?.WalkSpeed = 0;
        enemy_?.Grabbed -= Abort;
        tween_ = null;
    }
}
