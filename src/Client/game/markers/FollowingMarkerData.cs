using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>What a marker follows.</summary>
public sealed class FollowingMarkerData
{
    public Vector3? StaticPosition;
    public bool hasHpBar;

    /// <summary>Half the widget's width, in pixels.</summary>
    public float HalfIconSize;

    /// <summary>Stored but never called: markers take no clicks.</summary>
    public Action? ClickCallback;

    public Vector3 GetTargetPosition() => StaticPosition ?? Vector3.Zero;

    public FollowingMarkerData SetStaticPosition(Vector3? position)
    {
        StaticPosition = position;
        return this;
    }

    public FollowingMarkerData SetHalfIconSize(float size)
    {
        HalfIconSize = size;
        return this;
    }

    /// <summary>Does nothing: the marker knows its own widget.</summary>
    public FollowingMarkerData SetHierarchy(FollowingMarkerHierarchy hierarchy) => this;
}
