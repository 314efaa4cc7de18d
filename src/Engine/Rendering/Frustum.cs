using System.Numerics;

namespace Quarn.Engine;

/// <summary>The view frustum of a clip-space matrix, for culling.</summary>
internal readonly struct Frustum(Matrix4x4 toClip)
{
    private readonly Vector4 left = Plane(toClip, 0, 1);
    private readonly Vector4 right = Plane(toClip, 0, -1);
    private readonly Vector4 bottom = Plane(toClip, 1, 1);
    private readonly Vector4 top = Plane(toClip, 1, -1);
    private readonly Vector4 near = Plane(toClip, 2, 1);
    private readonly Vector4 far = Plane(toClip, 2, -1);

    /// <summary>A conservative intersection test: may return true for bounds just outside a corner, never false for something visible.</summary>
    public bool Touches(in Bounds bounds)
    {
        var half = Vector3.Abs(bounds.Size) / 2;
        return Reaches(left, bounds.Center, half) && Reaches(right, bounds.Center, half)
            && Reaches(bottom, bounds.Center, half) && Reaches(top, bounds.Center, half)
            && Reaches(near, bounds.Center, half) && Reaches(far, bounds.Center, half);
    }

    private static bool Reaches(Vector4 plane, Vector3 center, Vector3 half)
    {
        var normal = plane.AsVector3();
        return Vector3.Dot(normal, center) + Vector3.Dot(Vector3.Abs(normal), half) + plane.W >= 0;
    }

    private static Vector4 Plane(in Matrix4x4 m, int axis, float sign) =>
        new(m[0, 3] + m[0, axis] * sign, m[1, 3] + m[1, axis] * sign, m[2, 3] + m[2, axis] * sign, m[3, 3] + m[3, axis] * sign);
}
