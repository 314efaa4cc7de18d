using System.Numerics;

namespace Quarn.Engine;

/// <summary>A keyframe of a curve. Tangents are slopes; an infinite one makes a step: the value stays until the next key.</summary>
public record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A value over time: a cubic Hermite spline through a few keys, constant before the first and after the last.</summary>
public sealed class Curve
{
    [Stored] private CurveKey[] keys = [];

    public Curve() { }

    public Curve(params CurveKey[] keys)
    {
        foreach (var key in keys)
        {
            if (!float.IsFinite(key.Time) || !float.IsFinite(key.Value) || float.IsNaN(key.InTangent) || float.IsNaN(key.OutTangent))
                throw new ArgumentException($"{key} is no place on a curve: time and value have to be finite.", nameof(keys));
        }

        this.keys = [.. keys.OrderBy(key => key.Time)];
    }

    /// <summary>True without keys; the curve is then 0 everywhere.</summary>
    public bool IsEmpty => keys.Length == 0;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>Straight lines through points of time and value.</summary>
    public static Curve Linear(params Vector2[] points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
            keys[i] = new CurveKey(points[i].X, points[i].Y, Slope(points, i - 1, i), Slope(points, i, i + 1));
        return new Curve(keys);
    }

    /// <summary>A curve between two points of time and value, with slope 0 at both ends.</summary>
    public static Curve EaseInOut(Vector2 start, Vector2 end) => new(new CurveKey(start.X, start.Y), new CurveKey(end.X, end.Y));

    /// <summary>Runs through points of time and value without a corner.</summary>
    public static Curve Smooth(params Vector2[] points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            float slope = Slope(points, Math.Max(i - 1, 0), Math.Min(i + 1, points.Length - 1));
            keys[i] = new CurveKey(points[i].X, points[i].Y, slope, slope);
        }

        return new Curve(keys);
    }

    public float Evaluate(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (!(time > keys[0].Time))
            return keys[0].Value;
        int next = 1;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        return next == keys.Length ? keys[^1].Value : Between(keys[next - 1], keys[next], time);
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent))
            return from.Value;
        float length = to.Time - from.Time;
        float t = (time - from.Time) / length, rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Value + t * length * from.OutTangent)
            + t * t * ((3 - 2 * t) * to.Value - rest * length * to.InTangent);
    }

    private static float Slope(Vector2[] points, int from, int to) =>
        from < 0 || to >= points.Length || points[to].X <= points[from].X ? 0 : (points[to].Y - points[from].Y) / (points[to].X - points[from].X);
}
