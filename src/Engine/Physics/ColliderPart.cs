using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace Quarn.Engine;

/// <summary>A solid collider as a part of a simulated body: its shape, and where that sits on the body's node.</summary>
internal sealed class ColliderPart(SolidCollider collider)
{
    /// <summary>A collider whose node is smaller leaves the simulation.</summary>
    private const float LeastScale = 0.01f;

    /// <summary>Smaller differences are no change: rotating a node causes rounding errors in its colliders' measures.</summary>
    private const float Tolerance = 1e-5f;

    private Transform node = null!;
    private Vector3 scale;
    private Vector3 offset;
    private Quaternion turn;
    private int stamp;
    private bool isChanged = true;

    public SolidCollider Collider => collider;

    public SimulatedBody? Body { get; set; }

    public SolidShape? Shape { get; private set; }

    /// <summary>The node stands elsewhere than at the last <see cref="Fit"/>, or the collider itself was changed.</summary>
    public bool HasMoved => isChanged || stamp != node.PlacementStamp;

    public bool IsLargeEnough => MathF.Min(MathF.Abs(scale.X), MathF.Min(MathF.Abs(scale.Y), MathF.Abs(scale.Z))) >= LeastScale;

    public bool IsInSimulation => Shape?.RigidBody != null;

    public Bounds? Bounds
    {
        get
        {
            if (!IsInSimulation)
                return null;
            var body = Shape!.RigidBody!;
            Shape.CalculateBoundingBox(body.Orientation, body.Position, out JBoundingBox box);
            return Engine.Bounds.FromCorners(box.Min.ToVector(), box.Max.ToVector());
        }
    }

    public void Change() => isChanged = true;

    /// <summary>Accepts the node's current transform as unchanged: the collider has only moved along with its body.</summary>
    public void KeepPlace() => stamp = node.PlacementStamp;

    /// <summary>Reads where the collider sits on the body's node. Returns whether that has changed.</summary>
    public bool Fit(Transform bodyNode)
    {
        node = collider.Transform;
        stamp = node.PlacementStamp;
        var newScale = node.WorldScale;
        var (newOffset, newTurn) = (collider.Middle * newScale, Quaternion.Identity);
        if (node != bodyNode)
        {
            var back = Quaternion.Conjugate(bodyNode.Rotation);
            newOffset = Vector3.Transform(node.TransformPoint(collider.Middle) - bodyNode.Position, back);
            newTurn = back * node.Rotation;
        }

        if (!isChanged && IsNear(newScale, scale) && IsNear(newOffset, offset) && (newTurn - turn).LengthSquared() <= Tolerance * Tolerance)
            return false;
        (scale, offset, turn, isChanged) = (newScale, newOffset, newTurn, false);
        return true;
    }

    /// <summary>Resizes the shape to its current scale. Returns its mass at density 1, and its centre of mass on the body's node.</summary>
    public float Measure(out Vector3 center)
    {
        var form = collider.MakeForm(scale);
        if (Shape?.OriginalShape != form)
        {
            Leave();
            Shape = new SolidShape(collider, form);
        }

        Shape.Transformation = JMatrix.CreateFromQuaternion(turn.ToJitter());
        Shape.Translation = offset.ToJitter();
        Shape.CalculateMassInertia(out _, out var middle, out float mass);
        center = middle.ToVector();
        return mass;
    }

    /// <param name="center">Where the body's centre of mass lies on its node.</param>
    public void Join(JitterBody body, Vector3 center)
    {
        Shape!.Translation = (offset - center).ToJitter();
        if (Shape.RigidBody != null)
            body.World.DynamicTree.Update(Shape);
        else
            body.AddShape(Shape, MassInertiaUpdateMode.Preserve);
    }

    public void Leave()
    {
        if (IsInSimulation)
            Shape!.RigidBody!.RemoveShape(Shape, MassInertiaUpdateMode.Preserve);
    }

    private static bool IsNear(Vector3 a, Vector3 b) => (a - b).LengthSquared() <= Tolerance * Tolerance * MathF.Max(1, b.LengthSquared());
}
