using System.Numerics;

namespace Quarn.Engine;

public enum Axis { X, Y, Z }

/// <summary>How a rotation gets to its end.</summary>
public enum Turn
{
    Shortest,

    /// <summary>Through all the degrees between the two: -180 turns clockwise, 720 twice.</summary>
    AsGiven,

    /// <summary>The degrees count from where the node stands, about the world's axes.</summary>
    AddedInWorld,
}

/// <summary>Tween shortcuts for transforms.</summary>
public static class TransformTweens
{
    public static Tween MoveTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.Position, value => node.Position = value, end, seconds);

    /// <summary>Tweens the position on one axis. The other two are left alone, so something else may change them meanwhile.</summary>
    public static Tween MoveTo(this Transform node, Axis axis, float end, float seconds) =>
        Tween.To(node, () => node.Position[(int)axis], value => node.Position = With(node.Position, axis, value), end, seconds);

    public static Tween LocalMoveTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.LocalPosition, value => node.LocalPosition = value, end, seconds);

    /// <summary>Tweens the local position on one axis. The other two are left alone, so something else may change them meanwhile.</summary>
    public static Tween LocalMoveTo(this Transform node, Axis axis, float end, float seconds) =>
        Tween.To(node, () => node.LocalPosition[(int)axis], value => node.LocalPosition = With(node.LocalPosition, axis, value), end, seconds);

    /// <summary>Moves by a distance. It adds each frame's difference, so that two such tweens add up.</summary>
    public static Tween LocalMoveBy(this Transform node, Vector3 distance, float seconds)
    {
        var moved = Vector3.Zero;
        return Tween.To(node, () => moved, Move, distance, seconds);

        void Move(Vector3 value)
        {
            node.LocalPosition += value - moved;
            moved = value;
        }
    }

    public static Tween ScaleTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.LocalScale, value => node.LocalScale = value, end, seconds);

    public static Tween ScaleTo(this Transform node, float end, float seconds) => node.ScaleTo(new Vector3(end), seconds);

    public static Tween RotateTo(this Transform node, Vector3 degrees, Turn turn, float seconds) => turn switch
    {
        Turn.Shortest => new ValueTween<Quaternion, RotationMath>(node, () => node.Rotation, value => node.Rotation = value, Angles.ToRotation(degrees), seconds),
        Turn.AsGiven => Tween.To(node, () => node.EulerAngles, value => node.EulerAngles = value, degrees, seconds),
        _ => Add(node, degrees, seconds),
    };

    public static Tween LocalRotateTo(this Transform node, Vector3 degrees, Turn turn, float seconds) => turn switch
    {
        Turn.Shortest => new ValueTween<Quaternion, RotationMath>(node, () => node.LocalRotation, value => node.LocalRotation = value, Angles.ToRotation(degrees), seconds),
        Turn.AsGiven => Tween.To(node, () => node.LocalEulerAngles, value => node.LocalEulerAngles = value, degrees, seconds),
        _ => Add(node, degrees, seconds),
    };

    private static Tween Add(Transform node, Vector3 degrees, float seconds)
    {
        var start = Quaternion.Identity;
        return Tween.To(node, Begin, value => node.Rotation = Angles.ToRotation(value) * start, degrees, seconds);

        Vector3 Begin()
        {
            start = node.Rotation;
            return Vector3.Zero;
        }
    }

    private static Vector3 With(Vector3 vector, Axis axis, float value)
    {
        vector[(int)axis] = value;
        return vector;
    }
}
