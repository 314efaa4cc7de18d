/// <summary>Above the pit: notices enemies that are too strong for it.</summary>
[Placeholder("scene components")]
public sealed class QuarnCollisionChecker : PitTrigger
{
    public void CheckHighLevelEnemy()
    {
    }
}
