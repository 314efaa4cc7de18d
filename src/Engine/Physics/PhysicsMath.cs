using System.Numerics;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>Converts between the engine's numbers and those of the physics library, which refuses shapes of size 0.</summary>
internal static class PhysicsMath
{
    private const float LeastExtent = 0.001f;

    public static JVector ToJitter(this Vector3 value) => new(value.X, value.Y, value.Z);

    public static JQuaternion ToJitter(this Quaternion value) => new(value.X, value.Y, value.Z, value.W);

    public static Vector3 ToVector(this JVector value) => new(value.X, value.Y, value.Z);

    public static Quaternion ToQuaternion(this JQuaternion value) => new(value.X, value.Y, value.Z, value.W);

    public static bool IsFinite(this Vector3 value) => float.IsFinite(value.X) && float.IsFinite(value.Y) && float.IsFinite(value.Z);

    public static float Extent(float value) => MathF.Abs(value) > LeastExtent ? MathF.Abs(value) : LeastExtent;

    /// <summary>The scale factor of a radius: the larger of X and Z, so that a round shape stays round.</summary>
    public static float Width(Vector3 scale) => MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Z));
}
