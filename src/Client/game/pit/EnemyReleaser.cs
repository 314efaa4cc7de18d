using QuarnGameBase;

/// <summary>Around the pit: gives enemies that got out again back to their own will.</summary>
public sealed class EnemyReleaser : PitTrigger
{
    /// <summary>Who leaves below this height is through the floor, and falls on.</summary>
    private const float lowestEscape = -0.35f;

    /// <summary>Those that left too low. The closing floor may still push one up again, and it would lie there for good.</summary>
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
        if (enemy.Transform.Position.Y <= lowestEscape)
            return false;
        enemy.MobModel.RestartAI();
        return true;
    }
}
