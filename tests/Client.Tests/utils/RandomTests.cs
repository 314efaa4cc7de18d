/*
 * Pins the exact output of the seeded generator and of the pickers built on it, since equal seeds
 * must go on giving equal results. Fixed seeds make even the statistical check repeatable, and
 * each test builds its own generator, so no draws leak between them.
 */
namespace Quarn.Client.Tests.Utils;

public sealed class RandomTests
{
    /// <summary>
    /// Seed 1 gives (1 ^ 1&lt;&lt;13) = 8193, then 8193 ^ 8193&lt;&lt;5 = 270369. Seed 0 must give
    /// the same numbers as seed 1, because a xorshift state of zero would stay zero.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 270369, 67601921, 1815334946, 792396775, 1480635196 })]
    [InlineData(0, new[] { 270369, 67601921 })]
    [InlineData(12345, new[] { 958040966, 1696958931, 1474328668 })]
    public void SavedGamesCountOnTheSameNumbers(int seed, int[] numbers)
    {
        var random = new XorRandom(seed);
        Assert.Equal(numbers, numbers.Select(_ => random.Next()));
        random.Reset();
        Assert.Equal(numbers, numbers.Select(_ => random.Next()));
    }

    [Fact]
    public void WeightedPicksFollowTheirWeightsAndSkipAWeightOfZero()
    {
        // Weights match the values by index, so "rare" has 1 of 4 shares, about 250 of 1000 picks.
        var random = new XorWeightRandom(new XorRandom(1), 3);
        Array.ForEach([0, 1, 3], random.AddWeight);
        var picks = Enumerable.Range(0, 1000).Select(_ => random.GetRandomValue(["never", "rare", "common"])).ToArray();
        Assert.DoesNotContain("never", picks);
        Assert.InRange(picks.Count(pick => pick == "rare"), 200, 300);
    }

    [Fact]
    public void TheSameSeedShufflesTheSameWay()
    {
        int[] list = [0, 1, 2, 3, 4, 5];
        new XorRandom(1).ShuffleList(list);
        Assert.Equal([5, 0, 4, 2, 1, 3], list);
    }

    [Fact]
    public void EqualBoundsAndALockDrawNothing()
    {
        var random = new XorRandom(1);
        Assert.Equal(5, random.Range(5, 5));
        Assert.Equal((ReliableFloat)2, random.FloatRange(2, 2));
        // The state still equals the seed, which proves that neither call above advanced it.
        Assert.Equal(1, random.Currnet);

        random.locked = true;
        Assert.Equal(random.Scale(), random.Scale());
        Assert.Equal("[XorRandom seed:1]", random.ToString());
    }

    /// <summary>
    /// As floats, the lower state rounds to 2^31 - 128 and the upper to 2^31, which is where the
    /// scale reaches one.
    /// </summary>
    [Theory]
    [InlineData(2147483583, 9999)]
    [InlineData(2147483584, 10000)]
    public void TheScaleReachesOne(int state, long raw) => Assert.Equal(raw, new XorRandom(state) { locked = true }.Scale().value);

    /// <summary>
    /// Zero weights are skipped even at the ends of the range. If all are zero, the position alone
    /// decides, and an empty list gives -1.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 1, 1 }, 0, 1)]
    [InlineData(new[] { 0, 1, 1 }, 0.6, 2)]
    [InlineData(new[] { 0, 1, 1, 0 }, 1, 2)]
    [InlineData(new[] { 0, 0, 0 }, 0.5, 1)]
    [InlineData(new[] { 0, 0, 0 }, 1, 2)]
    [InlineData(new[] { 0 }, 0.5, 0)]
    [InlineData(new int[0], 0.5, -1)]
    public void WeightsDecideWhichIndexIsPicked(int[] weights, double lerp, int index) =>
        Assert.Equal(index, new WeightRandomUtility().GetRandomIndex(weights.Select(weight => new Weighted(weight)).ToList(), lerp));

    private sealed record Weighted(ReliableFloat WeightValue) : IReliableWeightable;
}
