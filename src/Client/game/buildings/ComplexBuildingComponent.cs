namespace QuarnBuildingModule;

/// <summary>A building of several pieces, of which enemies attack the nearest.</summary>
public sealed class ComplexBuildingComponent : BuildingComponent
{
    [Stored] public BuildingSegmentComponent[] Segments = [];
}
