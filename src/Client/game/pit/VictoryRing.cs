using System.Numerics;

/// <summary>
/// The victory effect: plates that spring out of the pit, one after the other, and then circle it until the level is unloaded. It starts when
/// its object is activated, and runs on unscaled time, since a win stops the game's time.
/// </summary>
public sealed class VictoryRing : Component
{
    private const float StepSeconds = 0.035f;
    private const float SpringSeconds = 0.7f;
    private const float RadiansPerSecond = 0.45f;
    private const float TumbleDegrees = 32;

    // For a pit of radius 1. They grow with the root of the radius, like the rim.
    private const float RimGap = 1.35f;
    private const float Height = 0.9f;
    private const float Leap = 2.2f;
    private const float Bob = 0.25f;
    private const float PlateSize = 0.42f;

    /// <summary>The node whose scale is the pit's radius.</summary>
    [Stored] internal Transform scaled = null!;
    [Stored] internal Transform[] plates = [];

    private float seconds_;

    protected override void LateUpdate()
    {
        seconds_ += Time.UnscaledDeltaTime;
        var radius = scaled.LocalScale.X;
        var unit = MathF.Sqrt(radius);
        for (var i = 0; i < plates.Length; i++)
        {
            var share = Math.Clamp((seconds_ - i * StepSeconds) / SpringSeconds, 0, 1);
            var angle = MathF.Tau * i / plates.Length + RadiansPerSecond * seconds_;
            var (sine, cosine) = MathF.SinCos(angle);

            // Neighbours are far apart in phase, so that the ring looks loose.
            var (sway, nod) = MathF.SinCos(2.4f * (i + seconds_));
            var distance = (radius + (RimGap + Bob * nod / 2) * unit) * Ease.OutBack.At(share);
            var height = (Height + Bob * sway) * share + Leap * MathF.Sin(MathF.PI * share);
            plates[i].LocalPosition = new Vector3(sine * distance, height * unit, cosine * distance);
            plates[i].LocalEulerAngles = new Vector3(TumbleDegrees * sway + 360 * Ease.OutQuad.At(share), 70 * (i + seconds_), TumbleDegrees * nod);
            plates[i].LocalScale = new Vector3(PlateSize * unit * Ease.OutQuart.At(share));
        }
    }
}
