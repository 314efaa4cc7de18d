using ObjectsInteractionsModule;

/// <summary>Far below the floor, as wide as the level: eats whatever arrives.</summary>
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
