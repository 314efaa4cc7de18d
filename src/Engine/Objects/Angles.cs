using System.Numerics;

namespace Quarn.Engine;

/// <summary>Converts Euler angles: degrees about X, Y and Z, applied in the order Z, X, Y.</summary>
internal static class Angles
{
    private const float DegreesPerRadian = 180 / MathF.PI;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y / DegreesPerRadian, degrees.X / DegreesPerRadian, degrees.Z / DegreesPerRadian);

    /// <summary>Each angle is 0 or more, and below 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        float sine = 2 * (q.W * q.X - q.Y * q.Z);

        // Looking straight up or down, turns about Y and Z are the same: Y takes it all.
        if (MathF.Abs(sine) > 0.99999f)
            return new Vector3(Positive(MathF.CopySign(90, sine)), Positive(2 * MathF.Atan2(q.Y, q.W) * DegreesPerRadian), 0);
        return new Vector3(
            Positive(MathF.Asin(sine) * DegreesPerRadian),
            Positive(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) * DegreesPerRadian),
            Positive(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) * DegreesPerRadian));
    }

    /// <summary>The rotation that turns Z to the direction and keeps X level.</summary>
    public static Quaternion Towards(Vector3 direction)
    {
        float level = MathF.Sqrt(direction.X * direction.X + direction.Z * direction.Z);
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(direction.X, direction.Z), MathF.Atan2(-direction.Y, level), 0);
    }

    private static float Positive(float degrees)
    {
        float turned = degrees < 0 ? degrees + 360 : degrees;
        return turned < 360 ? turned : 0;
    }
}
