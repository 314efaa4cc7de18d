using System.Numerics;

namespace Quarn.Engine;

/// <summary>A round obstacle that is carved out of the navigation mesh for as long as it stands there.</summary>
public sealed class NavMeshObstacle : Component
{
    /// <summary>Less than this is no motion.</summary>
    private const float Slack = 0.1f;

    private Vector3 place;
    private float restSeconds;

    [field: Stored] public float Radius { get; set; } = 0.5f;

    /// <summary>The height, centred on the node. An obstacle that does not reach the mesh blocks nothing.</summary>
    [field: Stored] public float Height { get; set; } = 2;

    [field: Stored] public float StationarySeconds { get; set; } = 0.5f;

    [field: Stored] public bool Carves { get; set; } = true;

    /// <summary>Whether it carves only while it stands still. False carves the mesh again with each move, which is costly.</summary>
    [field: Stored] public bool OnlyStationary { get; set; } = true;

    internal override void Entered() => (place, restSeconds) = (Transform.Position, 0);

    /// <summary>Follows the node for a frame, and returns the circle to carve out of a mesh at that height, or null.</summary>
    internal NavCircle? Step(float seconds, float meshHeight)
    {
        restSeconds += seconds;
        if (Vector3.Distance(Transform.Position, place) > Slack)
            (place, restSeconds) = (Transform.Position, 0);
        bool blocks = Carves && (!OnlyStationary || restSeconds >= StationarySeconds) && MathF.Abs(place.Y - meshHeight) <= Height / 2 + Slack;
        return blocks ? new NavCircle(NavFrame.Flat(place), Radius) : null;
    }
}
