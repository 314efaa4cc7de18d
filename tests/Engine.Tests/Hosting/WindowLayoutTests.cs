using System.Drawing;

namespace Quarn.Engine.Tests.Hosting;

public sealed class WindowLayoutTests
{
    [Theory]
    [InlineData(0, 1920, 1080, 160, 101, 1600, 900)]
    [InlineData(0, 1366, 728, 69, 30, 1227, 690)] // above a task bar
    [InlineData(25, 1440, 875, 8, 73, 1424, 801)] // below a menu bar; the width is the limit
    [InlineData(0, 1080, 1920, 180, 331, 720, 1280)] // an upright screen
    public void TheWindowAndItsBordersLieOnTheScreenInTheScreensShape(int top, int usableWidth, int usableHeight, int x, int y, int width, int height)
    {
        var options = new HostOptions { GameAssemblies = [], WideSize = (1600, 900) };

        var place = WindowLayout.Fit(options, new Rectangle(0, top, usableWidth, usableHeight), new WindowBorders(30, 8, 8, 8));

        Assert.Equal(new Rectangle(x, y, width, height), place);
    }
}
