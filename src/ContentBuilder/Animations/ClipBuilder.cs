/*
 * Turns the curves of a clip into tracks of evenly spaced poses, one track for each node that a
 * move names. Build collects the nodes, TrackOf samples the clip's time, and PoseAt adds up what
 * the moves do to the node at that moment. It relies on the checks of AnimationRules, such as a
 * length above 0 and rising key times.
 */
using System.Numerics;

namespace Quarn.ContentBuilder.Animations;

/// <summary>Builds an animation clip from its validated description.</summary>
internal static class ClipBuilder
{
    private const int PosesPerSecond = 60;

    public static AnimationClip Build(string name, ClipSource source)
    {
        var tracks = source.Moves.SelectMany(move => move.Nodes).Distinct().Select(node => TrackOf(node, source));
        return new AnimationClip(name, source.Length, source.Loops, source.RootSpeed, [.. tracks])
        {
            Events = [.. source.Events.Select(raised => new ClipEvent(raised.Key, raised.Value, NeedsReceiver: false))],
        };
    }

    private static ClipTrack TrackOf(string node, ClipSource clip)
    {
        // The extra pose puts one on both the start and the end: 0.5 seconds give 30 + 1 = 31
        // poses.
        var poses = new NodePose[(int)MathF.Ceiling(clip.Length * PosesPerSecond) + 1];
        for (int i = 0; i < poses.Length; i++)
            poses[i] = PoseAt(clip.Length * i / (poses.Length - 1), node, clip);
        return new ClipTrack(node, poses);
    }

    private static NodePose PoseAt(float seconds, string node, ClipSource clip)
    {
        var turn = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(Sum(move => move.Turn)), float.DegreesToRadians(Sum(move => move.Tip)), 0);
        // Curves hold offsets from the rest pose, so scale starts at 1: two moves with 0.1 each
        // make 1.2.
        float wide = 1 + Sum(move => move.Wide);
        return new NodePose(new Vector3(Sum(move => move.Right), Sum(move => move.Up), Sum(move => move.Ahead)), turn, new Vector3(wide, 1 + Sum(move => move.High), wide));

        float Sum(Func<Move, float[][]> curve) => clip.Moves.Where(move => move.Nodes.Contains(node)).Sum(move =>
        {
            float own = seconds - move.Lag * Array.IndexOf(move.Nodes, node);
            // Floor wraps negative times too: in a looping clip of 1 second, a node at -0.1 takes
            // its pose from 0.9.
            return CurveOf(curve(move)).Evaluate(clip.Loops ? own - MathF.Floor(own / clip.Length) * clip.Length : own);
        });
    }

    /// <summary>A curve with flat tangents at its ends and turning points, so that two values make a wave without overshoot.</summary>
    private static Curve CurveOf(float[][] keys) => new([.. keys.Select((key, i) =>
    {
        var (before, after) = (keys[Math.Max(i - 1, 0)], keys[Math.Min(i + 1, keys.Length - 1)]);
        // At an end, the key is its own neighbour, so the product is 0 and the slope flat. Values
        // 0, 0.2, 0.3 at seconds 0, 0.1, 0.3 keep rising, so the middle slope is 0.3 / 0.3 = 1.
        float slope = (key[1] - before[1]) * (after[1] - key[1]) > 0 ? (after[1] - before[1]) / (after[0] - before[0]) : 0;
        return new CurveKey(key[0], key[1], slope, slope);
    })]);
}
