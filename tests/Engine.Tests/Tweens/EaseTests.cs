/*
 * Checks that eases start at 0 and end at 1, and compares sample points with values worked out
 * from their formulas.
 */
namespace Quarn.Engine.Tests.Tweens;

public class EaseTests
{
    [Fact]
    public void EveryEaseLeadsFromStartToEnd()
    {
        foreach (Ease ease in Enum.GetValues<Ease>())
        {
            Assert.Equal((0, 1), (ease.At(0), ease.At(1)));
            // The ends are exact, and just beside them an ease may stray only slightly, so none
            // jumps there.
            Assert.InRange(ease.At(0.001f), -0.02f, 0.05f);
            Assert.InRange(ease.At(0.999f), 0.95f, 1.02f);
        }
    }

    /// <summary>
    /// InOutQuint at 0.25, for example, is 16 * 0.25^5 = 0.015625.
    /// </summary>
    [Theory]
    [InlineData(Ease.Default, 0.5f, 0.75f)]
    [InlineData(Ease.InOutQuint, 0.25f, 0.015625f)]
    [InlineData(Ease.OutExpo, 0.1f, 0.5f)]
    [InlineData(Ease.InCirc, 0.6f, 0.2f)]
    [InlineData(Ease.InBack, 0.5f, -0.0876975f)]
    [InlineData(Ease.OutElastic, 0.15f, 1.353553f)]
    [InlineData(Ease.OutBounce, 0.5f, 0.765625f)]
    [InlineData(Ease.Flash, 0.5f, 0.5f)]
    [InlineData(Ease.InFlash, 0.2f, 0.2f)]
    [InlineData(Ease.OutFlash, 0.8f, 0.8f)]
    public void EasesHaveTheirShape(Ease ease, float time, float value) => Assert.Equal(value, ease.At(time), 1e-4f);
}
