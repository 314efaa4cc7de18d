using System.Numerics;

/// <summary>Shakes an element of the interface for a moment, on unscaled time.</summary>
public sealed class Jolt : Component
{
    private const float Degrees = 3;

    /// <summary>By this share of its size the element swells.</summary>
    [Stored] internal float growth = 0.08f;

    private Wobble wobble_;

    public void Play() => wobble_.Start();

    protected override void Update()
    {
        if (!wobble_.Advance(Time.UnscaledDeltaTime, out var swing))
            return;
        Transform.LocalEulerAngles = new Vector3(0, 0, Degrees * swing);
        Transform.LocalScale = new Vector3(1 + growth * MathF.Abs(swing));
    }
}
