/*
 * One piece of a complex building: the nearest piece is chosen by its own transform, and its
 * HitPoint is where enemies aim.
 */
namespace QuarnBuildingModule;

public sealed class BuildingSegmentComponent : Component
{
    [Stored] public Transform HitPoint = null!;
}
