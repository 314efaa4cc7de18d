namespace Quarn.Engine;

/// <summary>The keyframes of one node: poses evenly spaced over the clip, interpolated linearly.</summary>
public sealed class ClipTrack
{
    private readonly NodePose[] poses;

    public ClipTrack(string node, params NodePose[] poses)
    {
        if (poses.Length == 0 || !Array.TrueForAll(poses, pose => pose.IsValid))
            throw new ArgumentException($"The track of \"{node}\" needs one pose at least, with finite numbers and a rotation of length 1.");
        Node = node;
        this.poses = poses;
    }

    public string Node { get; }

    public ReadOnlySpan<NodePose> Poses => poses;

    /// <param name="share">From 0 to 1.</param>
    internal NodePose At(float share)
    {
        float place = share * (poses.Length - 1);
        int before = (int)place;
        return before + 1 < poses.Length ? NodePose.Lerp(poses[before], poses[before + 1], place - before) : poses[^1];
    }
}
