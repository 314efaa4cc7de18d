/// <summary>Sends the waves of a level.</summary>
[Placeholder("enemy waves")]
public sealed class EnemySpawnManager : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Begins the waves that come with the start of the level.</summary>
    public void Setup()
    {
    }

    public void StopSpawnTimers()
    {
    }
}
