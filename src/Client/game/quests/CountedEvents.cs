namespace ObjectsInteractionsModule
{
    /// <summary>Raised when the pit has swallowed an item and received its points and money.</summary>
    public sealed class ResourceCollectedGlobalEvent : GlobalEvent;
}

namespace QuarnBuildingModule
{
    /// <summary>Raised when a building was built or upgraded by one grade.</summary>
    public sealed class BuildingUpgradedGlobalEvent : GlobalEvent;
}

namespace QuarnGameBase
{
    /// <summary>Raised when an enemy was shot or swallowed.</summary>
    public sealed class EnemyDieGlobalEvent : GlobalEvent;
}
