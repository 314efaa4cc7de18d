/// <summary>Where enemies come from.</summary>
public sealed class EnemySpawnersContainer : Component
{
    [Stored] internal Transform[] spawnersPositions = [];

    public Transform[] SpawnersPositions => spawnersPositions;
}
