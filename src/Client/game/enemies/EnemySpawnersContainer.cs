/// <summary>Holds a level's enemy spawn points.</summary>
public sealed class EnemySpawnersContainer : Component
{
    [Stored] internal Transform[] spawnersPositions = [];

    public Transform[] SpawnersPositions => spawnersPositions;
}
