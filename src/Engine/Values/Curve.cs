namespace Quarn.Engine;

public record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A value over time through a few keys.</summary>
[Placeholder("curves")]
public sealed class Curve
{
    [Stored] private CurveKey[] keys = [];

    public Curve() { }

    public Curve(params CurveKey[] keys) => this.keys = keys;

    public float Evaluate(float time) => keys.Length == 0 ? 0 : keys[^1].Value;
}
