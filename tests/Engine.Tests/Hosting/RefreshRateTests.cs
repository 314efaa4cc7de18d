/*
 * Checks how many screen refreshes a frame lasts at a target of 60: 144 / 60 = 2.4 gives 2, so 72
 * frames are shown, and a rate of 0 gives 1.
 */
namespace Quarn.Engine.Tests.Hosting;

public sealed class RefreshRateTests
{
    [Theory]
    [InlineData(0, 1)] // unknown
    [InlineData(50, 1)]
    [InlineData(59.94, 1)]
    [InlineData(75, 1)]
    [InlineData(119.88, 2)]
    [InlineData(144, 2)]
    [InlineData(240, 4)]
    public void AFrameLastsForSoManyRefreshesThatAboutSixtyOrMoreAreShown(double refreshRate, int refreshes) =>
        Assert.Equal(refreshes, WindowHost.RefreshesPerFrame(refreshRate, 60));
}
