/// <summary>A trigger around the rim that pulls in enemies that the pit can eat.</summary>
public sealed class EnemyGraber : PitTrigger
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (EnemyOf(other) is { } enemy && CanEat(enemy))
            enemy.MobModel.SetPhysics(Transform);
    }
}
