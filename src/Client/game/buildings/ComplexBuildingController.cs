using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>A building of segments, of which enemies attack the nearest. Health and grade belong to the whole.</summary>
public sealed class ComplexBuildingController(Context context, ComplexBuildingComponent hierarchy) : BuildingController(context, hierarchy)
{
    private readonly ComplexBuildingComponent hierarchy_ = hierarchy;

    /// <summary>Returns the nearest segment, or null if there are none.</summary>
    public BuildingSegmentComponent? GetClosestSegment(Vector3 enemyPos)
    {
        BuildingSegmentComponent? closest = null;
        var least = float.MaxValue;
        foreach (var segment in hierarchy_.Segments)
        {
            var distance = Vector3.DistanceSquared(segment.Transform.Position, enemyPos);
            if (distance < least)
                (closest, least) = (segment, distance);
        }

        return closest;
    }

    public override Transform GetTransform(Vector3 enemyPos) => GetClosestSegment(enemyPos)?.Transform ?? base.GetTransform(enemyPos);

    public override Transform GetHitPoint(Vector3 enemyPos) => GetClosestSegment(enemyPos)?.HitPoint ?? base.GetHitPoint(enemyPos);
}
