using QuarnGameBase;

/// <summary>A trigger around the pit that returns enemies that got out again to their AI.</summary>
public sealed class EnemyReleaser : PitTrigger
{
    /// <summary>An enemy that leaves the trigger below this height is through the floor, and keeps falling.</summary>
    private const float LowestEscape = -0.35f;

    /// <summary>The enemies that left the trigger too low. The closing floor may still push one up again, and it would lie there for good.</summary>
    private readonly List<EnemyMobHierarchy> leftBelow_ = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (EnemyOf(other) is { } enemy)
            leftBelow_.Remove(enemy);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (EnemyOf(other) is { } enemy && CanEat(enemy) && !TryRelease(enemy))
            leftBelow_.Add(enemy);
    }

    protected override void FixedUpdate() => leftBelow_.RemoveAll(static enemy => !enemy.Exists() || !enemy.MobModel.IsAlive || TryRelease(enemy));

    private static bool TryRelease(EnemyMobHierarchy enemy)
    {
        if (enemy.Transform.Position.Y <= LowestEscape)
            return false;
        enemy.MobModel.RestartAI();
        return true;
    }
}
