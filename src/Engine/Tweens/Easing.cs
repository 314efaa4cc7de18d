/*
 * Maps linear progress to eased progress, one formula for each ease. At settles both ends itself,
 * so the formulas only see times strictly between 0 and 1. Most families have one rising helper:
 * the Out form is that curve turned round, 1 - f(1 - t), and InOut joins two half-size copies at
 * the middle.
 */
namespace Quarn.Engine;

/// <summary>The formulas behind <see cref="Ease"/>.</summary>
public static class Easing
{
    private const float Overshoot = 1.70158f;
    private const float Period = 0.3f;

    /// <summary>The eased progress at a time from 0 to 1.</summary>
    public static float At(this Ease ease, float t)
    {
        // The ends are exact whatever the formula would round to. They also return before the
        // switch, so an unknown ease throws only in between.
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        // InOut with t * t gives 0.125 at 0.25 and 0.875 at 0.75. Back and elastic eases leave the
        // range 0 to 1 on their way. The flash variants scale the swings, so that they grow from
        // 0, settle towards 1, or do one after the other.
        return ease switch
        {
            Ease.Linear => t,
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InQuad => t * t,
            Ease.Default or Ease.OutQuad => 1 - (1 - t) * (1 - t),
            Ease.InOutQuad => InOut(t, static t => t * t),
            Ease.InCubic => t * t * t,
            Ease.OutCubic => 1 - Power(1 - t, 3),
            Ease.InOutCubic => InOut(t, static t => Power(t, 3)),
            Ease.InQuart => Power(t, 4),
            Ease.OutQuart => 1 - Power(1 - t, 4),
            Ease.InOutQuart => InOut(t, static t => Power(t, 4)),
            Ease.InQuint => Power(t, 5),
            Ease.OutQuint => 1 - Power(1 - t, 5),
            Ease.InOutQuint => InOut(t, static t => Power(t, 5)),
            Ease.InExpo => Expo(t),
            Ease.OutExpo => 1 - Expo(1 - t),
            Ease.InOutExpo => InOut(t, Expo),
            Ease.InCirc => Circ(t),
            Ease.OutCirc => 1 - Circ(1 - t),
            Ease.InOutCirc => InOut(t, Circ),
            Ease.InElastic => Elastic(t, Period),
            Ease.OutElastic => 1 - Elastic(1 - t, Period),
            Ease.InOutElastic => InOut(t, static t => Elastic(t, Period * 1.5f)),
            Ease.InBack => Back(t, Overshoot),
            Ease.OutBack => 1 - Back(1 - t, Overshoot),
            Ease.InOutBack => InOut(t, static t => Back(t, Overshoot * 1.525f)),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => InOut(t, static t => 1 - Bounce(1 - t)),
            Ease.Flash => Flash(t),
            Ease.InFlash => t * Flash(t),
            Ease.OutFlash => 1 - (1 - t) * (1 - Flash(t)),
            Ease.InOutFlash => t < 0.5f ? 2 * t * Flash(t) : 1 - (2 - 2 * t) * (1 - Flash(t)),
            _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, "There is no such ease."),
        };
    }

    /// <summary>The first half as given, the second half the same turned round.</summary>
    private static float InOut(float t, Func<float, float> first) => t < 0.5f ? first(2 * t) / 2 : 1 - first(2 - 2 * t) / 2;

    /// <summary>
    /// Needs an exponent of at least 1, as the product starts with t itself: 0.5 and 3 give 0.125.
    /// </summary>
    private static float Power(float t, int exponent)
    {
        float power = t;
        for (int i = 1; i < exponent; i++)
            power *= t;
        return power;
    }

    /// <summary>
    /// The power alone would give 2^-10, about 0.001, at 0 instead of 0.
    /// </summary>
    private static float Expo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));

    /// <summary>
    /// A quarter circle: 0.6 gives 1 - 0.8 = 0.2. Above 1 the root would be NaN.
    /// </summary>
    private static float Circ(float t) => 1 - MathF.Sqrt(1 - t * t);

    /// <summary>
    /// The shift by a quarter period puts the sine at -1 when t is 1, so the curve ends at exactly
    /// 1 for any period, up to rounding.
    /// </summary>
    private static float Elastic(float t, float period) =>
        t <= 0 ? 0 : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - period / 4) * 2 * MathF.PI / period);

    /// <summary>
    /// Negative until t reaches overshoot / (overshoot + 1). With 1.70158 that is about 0.63, and
    /// the lowest value is about -0.1.
    /// </summary>
    private static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    /// <summary>Four arcs, each lower than the one before.</summary>
    private static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => Arc(t - 1.5f / 2.75f, 0.75f),
        < 2.5f / 2.75f => Arc(t - 2.25f / 2.75f, 0.9375f),
        _ => Arc(t - 2.625f / 2.75f, 0.984375f),
    };

    /// <summary>
    /// 7.5625 is 2.75 squared, so the arcs of Bounce meet at 1: half a step of 1 / 2.75 from the
    /// centre adds 0.25 to 0.75. Changing one of these numbers alone breaks the joints.
    /// </summary>
    private static float Arc(float t, float height) => 7.5625f * t * t + height;

    /// <summary>There and back, and at last there: five ways.</summary>
    private static float Flash(float t) => 1 - MathF.Abs(5 * t % 2 - 1);
}
