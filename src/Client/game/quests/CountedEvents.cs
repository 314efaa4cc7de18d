namespace ObjectsInteractionsModule
{
    /// <summary>The pit has swallowed one thing, and was given its points and its money.</summary>
    public sealed class ResourceCollectedGlobalEvent : GlobalEvent;
}

namespace QuarnBuildingModule
{
    /// <summary>A building was built, or has risen by one grade.</summary>
    public sealed class BuildingUpgradedGlobalEvent : GlobalEvent;
}

namespace QuarnGameBase
{
    /// <summary>An enemy was shot or swallowed.</summary>
    public sealed class EnemyDieGlobalEvent : GlobalEvent;
}
