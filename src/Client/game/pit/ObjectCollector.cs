using ObjectsInteractionsModule;

/// <summary>A trigger far below the floor, as wide as the level, that swallows whatever falls into it.</summary>
public sealed class ObjectCollector : PitTrigger
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.SceneObject.GetComponent<ResourceItem>() is { } item)
        {
            item.Controller?.TryGather();
        }
        else if (EnemyOf(other) is { MobModel.IsAlive: true } enemy)
        {
            BattleEffects.PlayEnemySwallowed(enemy.MobModel.Context);
            playerQuarn_.AddPoints(enemy.MobModel.RewardValue);
            enemy.MobModel.Remove();
        }
    }
}
