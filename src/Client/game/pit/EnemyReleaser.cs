using QuarnGameBase;

/// <summary>A trigger around the pit that returns enemies that got out again to their AI.</summary>
public sealed class EnemyReleaser : PitTrigger
{
    /// <summary>An enemy that leaves the trigger below this height is through the floor, and keeps falling.</summary>
    private const float LowestEscape = -0.35f;

    /// <summary>Slower bodies may fall asleep. One that was asleep when the pit grabbed it is faster, but awake only after the next physics step.</summary>
    private const float RestingSpeed = 0.2f;

    /// <summary>The living enemies that have been inside.</summary>
    private readonly List<EnemyMobHierarchy> enemies_ = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (EnemyOf(other) is { } enemy && !enemies_.Contains(enemy))
            enemies_.Add(enemy);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (EnemyOf(other) is { } enemy && CanEat(enemy) && enemy.Transform.Position.Y > LowestEscape)
            enemy.MobModel.RestartAI();
    }

    /// <summary>Releases those that lie on the floor: they fell beside the pit, or the closing floor has pushed them up again.</summary>
    protected override void FixedUpdate()
    {
        enemies_.RemoveAll(static enemy => !enemy.Exists() || !enemy.MobModel.IsAlive);
        foreach (var enemy in enemies_)
            if (enemy.Rigidbody.IsSleeping && enemy.Rigidbody.Velocity.Length() < RestingSpeed)
                enemy.MobModel.RestartAI();
    }
}
