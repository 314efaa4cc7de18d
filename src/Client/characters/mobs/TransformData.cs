using System.Numerics;

namespace MobGraphics;

/// <summary>A snapshot of a node's position, rotation and scale. The scale is always the local one.</summary>
public readonly record struct TransformData(Vector3 position, Quaternion rotation, Vector3 scale)
{
    public static TransformData GetLocal(Transform node) => new(node.LocalPosition, node.LocalRotation, node.LocalScale);

    public static void SetLocal(Transform node, TransformData data) => (node.LocalPosition, node.LocalRotation, node.LocalScale) = data;

    public static TransformData Get(Transform node) => new(node.Position, node.Rotation, node.LocalScale);

    public static void Set(Transform node, TransformData data) => (node.Position, node.Rotation, node.LocalScale) = data;

    /// <summary>Resets the node to the world's origin, unrotated and unscaled, and returns its previous placement.</summary>
    public static TransformData Reset(Transform node)
    {
        var before = Get(node);
        Set(node, new TransformData(Vector3.Zero, Quaternion.Identity, Vector3.One));
        return before;
    }
}
