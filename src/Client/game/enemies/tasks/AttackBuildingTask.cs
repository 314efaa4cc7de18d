using System.Numerics;
using AnimationsModule;
using QuarnGameBase;

/// <summary>Attacks the enemy's target at the enemy's rate, and succeeds when the target is dead or out of range.</summary>
public abstract class AttackBuildingTask : TreeTask
{
    protected EnemyMobHierarchy hierarchy_ = null!;

    /// <summary>Seconds since the last attack, or since the task started.</summary>
    private float attackTimer_;

    private EnemyMobModel Enemy => hierarchy_.MobModel;

    /// <summary>Called with a living target in range.</summary>
    protected abstract void Attack(EnemyMobHierarchy attacker);

    protected override void OnStart()
    {
        hierarchy_ = SceneObject.GetComponent<EnemyMobHierarchy>()!;
        attackTimer_ = 0;
    }

    protected override TreeStatus OnUpdate()
    {
        if (Enemy.Target is not { IsAlive: true } || !CheckValidDistanceToTarget())
            return TreeStatus.Success;
        Enemy.Face(TargetPosition());
        attackTimer_ += Time.DeltaTime;
        if (attackTimer_ <= Enemy.AttackDelay)
            return TreeStatus.Running;

        attackTimer_ = 0;
        if (!QuarnDeveloperSettings.enemyNotAttack)
        {
            Attack(hierarchy_);
            hierarchy_.view.Play(new AnimationArgs { stateName = "hit" });
        }

        return TreeStatus.Running;
    }

    protected override void OnEnd() => Enemy.Target = null;

    private bool CheckValidDistanceToTarget() => Vector3.Distance(Transform.Position, TargetPosition()) < Enemy.AttackDistance;

    private Vector3 TargetPosition() => Enemy.Target!.GetTransform(Transform.Position).Position;
}
