using System.Numerics;

/// <summary>Shakes an element of the interface for a moment, on unscaled time.</summary>
public sealed class Jolt : Component
{
    private const float Degrees = 3;

    [Stored] internal Transform target = null!;

    /// <summary>How much the element swells, as a fraction of its size.</summary>
    [Stored] internal float growth = 0;

    private Wobble wobble_;

    public void Play() => wobble_.Start();

    protected override void Update()
    {
        if (!wobble_.Advance(Time.UnscaledDeltaTime, out var swing))
            return;
        target.LocalEulerAngles = new Vector3(0, 0, Degrees * swing);
        target.LocalScale = new Vector3(1 + growth * MathF.Abs(swing));
    }
}
