/// <summary>Far below the floor, as wide as the level: eats whatever arrives.</summary>
[Placeholder("scene components")]
public sealed class ObjectCollector : PitTrigger;
