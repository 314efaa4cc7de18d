using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>A convex piece of floor with some thickness below it. Unlike triangles it makes no garbage, and takes half the time.</summary>
internal sealed class FloorPlate(Collider collider) : RigidBodyShape, IColliderShape
{
    private const float Thickness = 0.5f;

    private readonly List<Vector2> corners = [];
    private JVector middle;

    public Collider Collider => collider;

    /// <summary>Sets the plate's outline. Call it only while the plate belongs to no body.</summary>
    public void Take(ReadOnlySpan<Vector2> piece, Vector2 scale)
    {
        corners.Clear();
        var sum = Vector2.Zero;
        foreach (var point in piece)
        {
            corners.Add(point * scale);
            sum += point * scale;
        }

        middle = new JVector(sum.X / piece.Length, sum.Y / piece.Length, Thickness / 2);
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        var (flat, farthest, most) = (new Vector2(direction.X, direction.Y), Vector2.Zero, float.MinValue);
        foreach (var corner in corners)
        {
            float distance = Vector2.Dot(corner, flat);
            if (distance > most)
                (most, farthest) = (distance, corner);
        }

        result = new JVector(farthest.X, farthest.Y, direction.Z > 0 ? Thickness : 0);
    }

    public override void GetCenter(out JVector point) => point = middle;
}
