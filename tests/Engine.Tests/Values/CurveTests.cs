/*
 * Compares three sample curves, and the empty and constant ones, with values worked out by hand,
 * both between and beyond their keys.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Values;

public class CurveTests
{
    /// <summary>
    /// At 1.5, a quarter of the way, 3 * 0.25² - 2 * 0.25³ = 0.15625, times 10.
    /// </summary>
    private static readonly Curve Ease = Curve.EaseInOut(new Vector2(1, 0), new Vector2(3, 10));
    private static readonly Curve Lines = Curve.Linear(new Vector2(0, 0), new Vector2(1, 4), new Vector2(3, 0));
    /// <summary>
    /// The keys are given out of order, and the infinite tangent holds 3 until the key at 2.
    /// </summary>
    private static readonly Curve Step = new(new CurveKey(2, 7), new CurveKey(0, 3, 0, float.PositiveInfinity));

    [Fact]
    public void ValuesFollowTheKeys()
    {
        var cases = new (Curve Curve, float Time, float Value)[]
        {
            (Ease, 0, 0), (Ease, 1.5f, 1.5625f), (Ease, 2, 5), (Ease, 9, 10),
            (Lines, 0.25f, 1), (Lines, 2, 2), (Lines, 3, 0),
            (Step, 1.99f, 3), (Step, 2, 7),
            (new Curve(), 1, 0), (Curve.Constant(5), -1, 5), (Ease, float.NaN, 0),
        };
        foreach (var (curve, time, value) in cases)
            Assert.Equal(value, curve.Evaluate(time), 1e-4f);
        Assert.Throws<ArgumentException>(() => new Curve(new CurveKey(0, float.NaN)));
    }
}
