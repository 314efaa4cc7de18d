using System.Numerics;

namespace Quarn.Engine;

/// <summary>A node's offset, rotation and scale relative to its rest pose.</summary>
/// <param name="Offset">Added to the local position.</param>
/// <param name="Turn">About the node's own axes.</param>
/// <param name="Scale">Factors of the local scale.</param>
public readonly record struct NodePose(Vector3 Offset, Quaternion Turn, Vector3 Scale)
{
    internal const int Bytes = 10 * sizeof(float);

    public static NodePose Rest => new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    internal bool IsValid => float.IsFinite(Offset.LengthSquared() + Scale.LengthSquared()) && MathF.Abs(Turn.LengthSquared() - 1) < 0.01f;

    /// <summary>Interpolates two poses. Rotations take the shorter way.</summary>
    internal static NodePose Lerp(in NodePose from, in NodePose to, float share) => new(
        Vector3.Lerp(from.Offset, to.Offset, share), Quaternion.Lerp(from.Turn, to.Turn, share), Vector3.Lerp(from.Scale, to.Scale, share));
}
