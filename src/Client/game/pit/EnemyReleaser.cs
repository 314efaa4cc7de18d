/// <summary>Around the pit: gives enemies that got out again back to their own will.</summary>
public sealed class EnemyReleaser : PitTrigger
{
    /// <summary>Who leaves below this height is through the floor, and falls on.</summary>
    private const float lowestEscape = -0.35f;

    protected override void OnTriggerExit(Collider other)
    {
        if (EnemyOf(other) is { } enemy && enemy.Transform.Position.Y > lowestEscape && CanEat(enemy))
            enemy.MobModel.RestartAI();
    }
}
