using System.Numerics;

/// <summary>Smooth damping of rotations.</summary>
public static class QuaternionExtensions
{
    private const float ShortestTime = 0.0001f;
    private const float ShortestLength = 0.00001f;

    /// <summary>One frame of a critically damped spring between two rotations.</summary>
    /// <param name="deriv">How fast the rotation changes. Keep it from frame to frame.</param>
    /// <param name="time">About how many seconds the way takes.</param>
    public static Quaternion SmoothDamp(Quaternion rot, Quaternion target, ref Quaternion deriv, float time)
    {
        var frame = Time.DeltaTime;
        if (frame <= 0)
            return rot;

        var from = rot.AsVector4();
        var velocity = deriv.AsVector4();

        // A rotation and its negative are the same turn. This takes the nearer one.
        var to = target.AsVector4() * (Vector4.Dot(from, target.AsVector4()) > 0 ? 1 : -1);
        var turned = Vector4.Zero;
        for (var i = 0; i < 4; i++)
        {
            var speed = velocity[i];
            turned[i] = Damp(from[i], to[i], ref speed, time, frame);
            velocity[i] = speed;
        }

        var length = turned.Length();
        if (length <= ShortestLength)
        {
            deriv = default;
            return rot;
        }

        turned /= length;
        deriv = (velocity - turned * Vector4.Dot(turned, velocity)).AsQuaternion();
        return turned.AsQuaternion();
    }

    private static float Damp(float current, float target, ref float velocity, float time, float frame)
    {
        var omega = 2 / MathF.Max(ShortestTime, time);
        var x = omega * frame;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var change = current - target;
        var step = (velocity + omega * change) * frame;
        var output = target + (change + step) * decay;
        velocity = (velocity - omega * step) * decay;

        if (target - current > 0 != output > target)
            return output;
        velocity = 0;
        return target;
    }
}
