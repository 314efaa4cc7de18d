using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>A building of a level. The name of its object is its key in the player's save.</summary>
public class BuildingComponent : Component
{
    /// <summary>Shown while nothing has been built.</summary>
    [Stored] public SceneObject[] ObjectsToDeactivate = [];

    /// <summary>The objects of each grade, beginning with grade 1.</summary>
    [Stored] public BuildingGradeObjects[] GradesObjects = [];
    [Stored] public Transform HitPoint = null!;
    [Stored] public Transform ProjectileSpawnPoint = null!;

    /// <summary>The invisible node that aims, one for each grade. A <see cref="TurretHead"/> shows its rotation.</summary>
    [Stored] public Transform[] Heads = [];
    [Stored] public LocationProgressIndicator LocationProgressIndicator = null!;
    [Stored] public int EntryId = 0;

    /// <summary>True for a building that is built for free when the level begins.</summary>
    [Stored] public bool IsStartingBuilding = false;
    [Stored] public bool IsSegment = false;

    /// <summary>True for a building made of segments: see <see cref="ComplexBuildingComponent"/>.</summary>
    [Stored] public bool IsComplex = false;

    /// <summary>True for a tower that strikes a chain of enemies, and has no head to aim with.</summary>
    [Stored] public bool IsLightningTower = false;
}

/// <summary>The objects and anchor points of one grade of a building.</summary>
public sealed class BuildingGradeObjects
{
    [Stored] public SceneObject[] ObjectsToActivate = [];
    [Stored] public SceneObject[] AnimatedObjects = [];

    /// <summary>Where the building's shots start at this grade, in its local space.</summary>
    [Stored] public Vector3 ShotPoint = default;

    /// <summary>The position of the building's health bar at this grade, in its local space.</summary>
    [Stored] public Vector3 BarPoint = default;
}
