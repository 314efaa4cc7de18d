namespace QuarnBuildingModule;

/// <summary>A building of segments, of which enemies attack the nearest.</summary>
[Placeholder("turrets")]
public sealed class ComplexBuildingController(Context context, ComplexBuildingComponent hierarchy) : BuildingController(context, hierarchy);
