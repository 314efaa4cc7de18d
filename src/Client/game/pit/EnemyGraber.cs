using ObrelEngine.Utils;
using QuarnGameBase;

/// <summary>A trigger around the rim that pulls in enemies that the pit can eat.</summary>
public sealed class EnemyGraber : PitTrigger
{
    /// <summary>An enemy whose middle is inside this share of the opening's radius has no floor to stand on.</summary>
    private const float OpenShare = 0.8f;

    /// <summary>The enemies inside the trigger. One that dies or is destroyed inside never raises an exit event.</summary>
    private readonly List<EnemyMobHierarchy> enemies_ = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (EnemyOf(other) is not { } enemy)
            return;
        if (!enemies_.Contains(enemy))
            enemies_.Add(enemy);
        if (CanEat(enemy))
            enemy.MobModel.SetPhysics(Transform);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (EnemyOf(other) is { } enemy)
            enemies_.Remove(enemy);
    }

    /// <summary>Takes those that came in too strong, now that the pit has grown, and those that fell beside the opening and got up again.</summary>
    protected override void FixedUpdate()
    {
        enemies_.RemoveAll(static enemy => !enemy.Exists() || !enemy.MobModel.IsAlive);
        foreach (var enemy in enemies_)
            if (!enemy.MobModel.IsGrabed && CanEat(enemy) && IsOverOpening(enemy))
                enemy.MobModel.SetPhysics(Transform);
    }

    private bool IsOverOpening(EnemyMobHierarchy enemy) =>
        Vector3Utils.GroundDistanceSquared(enemy.Transform.Position, Transform.Position) < MathF.Pow(playerQuarn_.QuarnScale * OpenShare, 2);
}
