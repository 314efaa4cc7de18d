using System.Numerics;

namespace Quarn.Engine;

public enum Axis { X, Y, Z }

public enum Turn { Shortest, AsGiven, AddedInWorld }

[Placeholder("tweens")]
public static class TransformTweens
{
    public static Tween MoveTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.Position, value => node.Position = value, end, seconds);

    public static Tween MoveTo(this Transform node, Axis axis, float end, float seconds) => throw new NotImplementedException();

    public static Tween LocalMoveTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.LocalPosition, value => node.LocalPosition = value, end, seconds);

    public static Tween LocalMoveTo(this Transform node, Axis axis, float end, float seconds) => throw new NotImplementedException();

    /// <summary>Adds each frame's difference, so that two of them add up.</summary>
    public static Tween LocalMoveBy(this Transform node, Vector3 distance, float seconds) => throw new NotImplementedException();

    public static Tween ScaleTo(this Transform node, Vector3 end, float seconds) => Tween.To(node, () => node.LocalScale, value => node.LocalScale = value, end, seconds);

    public static Tween ScaleTo(this Transform node, float end, float seconds) => node.ScaleTo(new Vector3(end), seconds);

    public static Tween RotateTo(this Transform node, Vector3 degrees, Turn turn, float seconds) => throw new NotImplementedException();

    public static Tween LocalRotateTo(this Transform node, Vector3 degrees, Turn turn, float seconds) => throw new NotImplementedException();
}
