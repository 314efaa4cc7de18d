/*
 * Finds the clips on both sides of a parameter's value and interpolates their length and root
 * speed, so LayerPlayback can advance both by one lap count.
 */
namespace Quarn.Engine;

/// <summary>The blend that a state plays at the moment: two synchronised clips, and the weight of the second.</summary>
internal readonly record struct ClipMix(AnimationClip First, AnimationClip Second, float Share)
{
    public float Length => float.Lerp(First.Length, Second.Length, Share);

    public float RootSpeed => float.Lerp(First.RootSpeed, Second.RootSpeed, Share);

    public static ClipMix Of(ControllerState state, AnimationClip[] clips, float value)
    {
        BlendPoint[] points = state.Points;
        BlendPoint below = points[0];
        for (int i = 1; i < points.Length && value > below.At; i++)
        {
            BlendPoint point = points[i];
            // Compares the clips now in the slots, so an override can bring a skipped point back.
            // The last point is never skipped.
            if (point.Optional && i + 1 < points.Length && clips[point.Clip] == clips[points[i + 1].Clip])
                continue;
            // The value is above below.At here, so the divisor is positive: between points at 0
            // and 2, 0.5 gives 0.25.
            if (value < point.At)
                return new ClipMix(clips[below.Clip], clips[point.Clip], (value - below.At) / (point.At - below.At));
            below = point;
        }

        return new ClipMix(clips[below.Clip], clips[below.Clip], 0);
    }
}
