/// <summary>Around the pit: gives enemies that got out again back to their own will.</summary>
[Placeholder("scene components")]
public sealed class EnemyReleaser : PitTrigger;
