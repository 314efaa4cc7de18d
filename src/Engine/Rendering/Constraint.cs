namespace Quarn.Engine;

public readonly record struct ConstraintSource(Transform Target, float Weight);

/// <summary>Turns its node by others, when the camera stands.</summary>
[Placeholder("drawing")]
public abstract class Constraint : Component
{
    private readonly List<ConstraintSource> sources = [];

    public int SourceCount => sources.Count;

    public ConstraintSource GetSource(int i) => sources[i];

    public void SetSource(int i, ConstraintSource source) => sources[i] = source;

    public void AddSource(ConstraintSource source) => sources.Add(source);
}

/// <summary>Takes the weighted mean of its sources' rotations.</summary>
[Placeholder("drawing")]
public sealed class RotationConstraint : Constraint;

/// <summary>Turns its forward to the weighted mean of its sources' places.</summary>
[Placeholder("drawing")]
public sealed class LookAtConstraint : Constraint;
