namespace QuarnBuildingModule;

/// <summary>The template of a marker at the screen's edge.</summary>
public sealed class TargetMarkerHierarchy : FollowingMarkerHierarchy
{
    /// <summary>The health bar.</summary>
    [Stored] public Slider? Slider = null;
    [Stored] public BaseAlarm? Alarm = null;
}
