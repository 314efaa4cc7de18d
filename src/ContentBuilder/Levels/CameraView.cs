using System.Numerics;
using Quarn.ContentBuilder.Models;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Calculates what the camera shows of a level, without rendering.</summary>
internal sealed class CameraView
{
    /// <summary>How far the camera stands behind its distance anchor. Because of this offset, a grown pit also looks larger.</summary>
    public const float CameraOffset = 12;

    /// <summary>The camera's upward tilt in degrees, which puts the pit a little below the screen's centre.</summary>
    public const float CameraTilt = 2;

    public const float FieldOfView = 40;

    public const float Upright = 720f / 1280;

    private const int RimPoints = 16;

    private readonly Vector2 pit;
    private readonly Vector3 eye;
    private readonly Vector3 forward;
    private readonly Vector3 up;
    private readonly float aspect;

    /// <param name="angle">The downward pitch in degrees.</param>
    public CameraView(Vector2 pit, float angle, float distance, float aspect)
    {
        (this.pit, this.aspect) = (pit, aspect);
        eye = Level.OnGround(pit) - Downwards(angle) * (distance + CameraOffset);
        forward = Downwards(angle - CameraTilt);
        up = Downwards(angle - CameraTilt - 90);
    }

    public bool Shows(Vector2 place, float radius = 0)
    {
        var way = Level.OnGround(place) - eye;
        float halfHeight = Vector3.Dot(way, forward) * MathF.Tan(float.DegreesToRadians(FieldOfView / 2));
        return MathF.Abs(Vector3.Dot(way, up)) < halfHeight + radius && MathF.Abs(way.X) < halfHeight * aspect + radius;
    }

    /// <summary>How high in the picture a place is seen: 0 at the lower edge, 1 at the upper.</summary>
    public float HeightOf(Vector2 place)
    {
        var way = Level.OnGround(place) - eye;
        return (1 + Vector3.Dot(way, up) / (Vector3.Dot(way, forward) * MathF.Tan(float.DegreesToRadians(FieldOfView / 2)))) / 2;
    }

    /// <summary>Whether one of the model's plates lies between the camera and the pit's rim.</summary>
    public bool IsPitHiddenBy(ModelSource model, Vector2 place) => (
        from plate in Plate.Of(model)
        from rim in Shapes.PlateMesh.Polygon(RimPoints, 1)
        let passing = Vector2.Lerp(pit + rim, new Vector2(eye.X, eye.Z), plate.Top / eye.Y)
        select Vector2.Distance(passing, place) < plate.Reach).Contains(true);

    private static Vector3 Downwards(float degrees) => new(0, -MathF.Sin(float.DegreesToRadians(degrees)), MathF.Cos(float.DegreesToRadians(degrees)));
}
