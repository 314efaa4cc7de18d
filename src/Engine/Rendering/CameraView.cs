using System.Numerics;

namespace Quarn.Engine;

/// <summary>The view and projection of a camera, for a picture of a certain size. The only place that converts from the left-handed world to OpenGL.</summary>
internal readonly struct CameraView
{
    // A point in the camera's own plane has no place in the picture; this depth keeps it finite.
    private const float LeastDepth = 1e-6f;

    // The projection gives depths from 0 to 1, OpenGL wants -1 to 1.
    private static readonly Matrix4x4 ToOpenGlDepth = Matrix4x4.Identity with { M33 = 2, M43 = -1 };

    private readonly Vector2 size;
    private readonly float pixelsPerSlope;

    public CameraView(Vector3 position, Quaternion rotation, float fieldOfView, float near, float far, Vector2 size)
    {
        Position = position;
        Rotation = rotation;
        this.size = Vector2.Max(size, Vector2.One);
        float lens = Math.Clamp(fieldOfView, 1, 179) * MathF.PI / 180;
        near = MathF.Max(near, 1e-3f);
        far = MathF.Max(far, near * 1.001f);
        pixelsPerSlope = this.size.Y / 2 / MathF.Tan(lens / 2);
        Near = near;
        Far = far;
        ToView = Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));
        ToClip = ToView * Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(lens, this.size.X / this.size.Y, near, far) * ToOpenGlDepth;
    }

    public Vector3 Position { get; }

    public Quaternion Rotation { get; }

    public float Near { get; }

    public float Far { get; }

    public Matrix4x4 ToView { get; }

    /// <summary>World to OpenGL's clip space. Goes to the shader as it is, which then writes <c>matrix * vector</c>.</summary>
    public Matrix4x4 ToClip { get; }

    /// <summary>How many pixels one unit measures at depth 1.</summary>
    public float PixelsPerUnit => pixelsPerSlope;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Pixels from the lower left corner, and the depth. Behind the camera the depth is negative and the place mirrored, never clamped.</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        var seen = Vector3.Transform(world, ToView);
        float depth = MathF.Abs(seen.Z) < LeastDepth ? MathF.CopySign(LeastDepth, seen.Z) : seen.Z;
        return new Vector3(size.X / 2 + seen.X / depth * pixelsPerSlope, size.Y / 2 + seen.Y / depth * pixelsPerSlope, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 pixelAndDepth) => Position + ScreenDirection(new Vector2(pixelAndDepth.X, pixelAndDepth.Y)) * pixelAndDepth.Z;

    public Ray ScreenRay(Vector2 pixel)
    {
        var direction = ScreenDirection(pixel);
        return new Ray(Position + direction * Near, Vector3.Normalize(direction));
    }

    /// <summary>The direction from the camera through the pixel, scaled to depth 1.</summary>
    public Vector3 ScreenDirection(Vector2 pixel) =>
        Vector3.Transform(new Vector3((pixel - size / 2) / pixelsPerSlope, 1), Rotation);
}
