/*
 * Feeds a thousand frame times to SlowFrames and checks whether it reports lasting slowness. 25
 * milliseconds, or 40 frames a second, are too slow for a target of 60 but not for 30.
 */
namespace Quarn.Engine.Tests.Hosting;

public sealed class SlowFramesTests
{
    [Theory]
    [InlineData(17, 17, 60, false)] // waits for the screen
    [InlineData(900, 17, 60, false)] // loads now and then
    [InlineData(25, 25, 60, true)]
    [InlineData(25, 25, 30, false)]
    [InlineData(900, 900, 0, false)]
    public void OnlyLastingSlownessCounts(int eachTenthMilliseconds, int otherMilliseconds, int targetRate, bool isPersistent)
    {
        var frames = new SlowFrames();
        // Each tenth frame gets the first time, the others the second; Any stops at the first
        // report.
        bool found = Enumerable.Range(0, 1000).Any(i => frames.ArePersistent((i % 10 == 0 ? eachTenthMilliseconds : otherMilliseconds) / 1000.0, targetRate));
        Assert.Equal(isPersistent, found);
    }
}
