using System.Numerics;

namespace Quarn.Engine;

public readonly record struct ConstraintSource(Transform Target, float Weight);

/// <summary>Rotates its node according to other nodes, after the camera has moved in LateUpdate. Destroyed sources are ignored.</summary>
public abstract class Constraint : Component
{
    [Stored] private List<Transform?> targets = [];
    [Stored] private List<float> weights = [];

    public int SourceCount => targets.Count;

    public ConstraintSource GetSource(int i) => new(targets[i]!, weights[i]);

    public void SetSource(int i, ConstraintSource source) => (targets[i], weights[i]) = (source.Target, source.Weight);

    public void AddSource(ConstraintSource source)
    {
        targets.Add(source.Target);
        weights.Add(source.Weight);
    }

    /// <summary>Runs at the start of the Layout stage.</summary>
    internal static void ApplyAll()
    {
        foreach (var constraint in ComponentList<Constraint>.Running)
            constraint.Apply();
    }

    internal abstract void Apply();

    private protected bool TryGetSource(int i, out Transform target, out float weight)
    {
        target = targets[i]!;
        weight = weights[i];
        return weight > 0 && target.Exists();
    }
}

/// <summary>Takes the weighted mean of its sources' rotations.</summary>
public sealed class RotationConstraint : Constraint
{
    internal override void Apply()
    {
        var sum = Vector4.Zero;
        for (int i = 0; i < SourceCount; i++)
        {
            if (!TryGetSource(i, out var target, out float weight))
                continue;

            // A rotation and its negative are the same turn; added up, they would cancel out.
            var turn = target.Rotation.AsVector4();
            sum += turn * (Vector4.Dot(sum, turn) < 0 ? -weight : weight);
        }

        if (sum.LengthSquared() > 1e-10f)
            Transform.Rotation = Vector4.Normalize(sum).AsQuaternion();
    }
}

/// <summary>Points its forward axis at the weighted mean of its sources' positions.</summary>
public sealed class LookAtConstraint : Constraint
{
    internal override void Apply()
    {
        var sum = Vector3.Zero;
        float total = 0;
        for (int i = 0; i < SourceCount; i++)
        {
            if (!TryGetSource(i, out var target, out float weight))
                continue;
            sum += target.Position * weight;
            total += weight;
        }

        if (total > 0)
            Transform.LookAt(sum / total);
    }
}
