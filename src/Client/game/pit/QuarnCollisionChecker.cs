using QuarnGameBase;

/// <summary>A trigger above the pit that detects enemies that are too strong for it.</summary>
public sealed class QuarnCollisionChecker : PitTrigger
{
    /// <summary>The enemies inside the trigger. One that dies or is destroyed inside never raises an exit event.</summary>
    private readonly List<EnemyMobHierarchy> enemies_ = [];

    private bool warns_;

    public void CheckHighLevelEnemy()
    {
        warns_ = false;
        foreach (var enemy in enemies_)
            warns_ |= enemy.Exists() && enemy.MobModel.IsAlive && !CanEat(enemy);
        playerQuarn_.SetHighLevelEnemyIndicatorActiveState(warns_);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (EnemyOf(other) is not { } enemy || enemies_.Contains(enemy))
            return;
        enemies_.Add(enemy);
        CheckHighLevelEnemy();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (EnemyOf(other) is { } enemy && enemies_.Remove(enemy))
            CheckHighLevelEnemy();
    }

    // A turret may kill the one of whom the rim warns.
    protected override void Update()
    {
        if (warns_)
            CheckHighLevelEnemy();
    }
}
