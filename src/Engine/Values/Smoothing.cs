using System.Numerics;

namespace Quarn.Engine;

/// <summary>Lets a value follow a target smoothly, as on a critically damped spring: it never overshoots.</summary>
public static class Smoothing
{
    private const float ShortestTime = 0.0001f;

    /// <param name="velocity">The follower's own; keep it from frame to frame.</param>
    /// <param name="time">About how many seconds it lags behind.</param>
    /// <param name="deltaSeconds">0 changes nothing.</param>
    public static float Damp(float value, float target, ref float velocity, float time, float topSpeed, float deltaSeconds)
    {
        var speed = new Vector3(velocity, 0, 0);
        float damped = Damp(new Vector3(value, 0, 0), new Vector3(target, 0, 0), ref speed, time, topSpeed, deltaSeconds).X;
        velocity = speed.X;
        return damped;
    }

    /// <inheritdoc cref="Damp(float, float, ref float, float, float, float)"/>
    public static Vector3 Damp(Vector3 value, Vector3 target, ref Vector3 velocity, float time, float topSpeed, float deltaSeconds)
    {
        if (!(deltaSeconds > 0))
            return value;
        time = MathF.Max(time, ShortestTime);

        // A spring pulls harder the further away it is: a shorter pull keeps the speed down.
        Vector3 away = value - target;
        float longest = topSpeed * MathF.Max(time, deltaSeconds);
        Vector3 pull = away.Length() > longest ? Vector3.Normalize(away) * longest : away;

        float stiffness = 2 / time;
        Vector3 push = velocity + stiffness * pull;
        float decay = MathF.Exp(-stiffness * deltaSeconds);
        Vector3 damped = value - pull + (pull + push * deltaSeconds) * decay;
        velocity = (velocity - stiffness * push * deltaSeconds) * decay;

        if (Vector3.Dot(away, damped - target) > 0)
            return damped;
        velocity = Vector3.Zero;
        return target;
    }
}
