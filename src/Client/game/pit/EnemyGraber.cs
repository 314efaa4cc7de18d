/// <summary>Around the rim: pulls enemies in that the pit can eat.</summary>
[Placeholder("scene components")]
public sealed class EnemyGraber : PitTrigger;
