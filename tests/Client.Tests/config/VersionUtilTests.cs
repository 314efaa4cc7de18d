/*
 * Pins down the arithmetic of VersionUtil: versions as one number, their order, raised and
 * replaced parts, and the names built from them. The tests call static methods and compare plain
 * results; Reports collects what a wrong version raises. The number weighs the first part by
 * 10000000, the second by 10000 and the third by 1.
 */
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Config;

public class VersionUtilTests
{
    /// <summary>
    /// 1.2.3 becomes 10000000 + 20000 + 3 = 10020003, and a fourth part changes nothing. Too few
    /// parts, or a part that is no number, gives -1 and one report.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", 10020003, 0)]
    [InlineData("1.2.3.4", 10020003, 0)]
    [InlineData("", -1, 0)]
    [InlineData("1.2", -1, 1)]
    [InlineData("1.x.3", -1, 1)]
    public void AVersionIsOneNumber(string version, int number, int reports)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [] });
        using var reported = new Reports();
        Assert.Equal(number, VersionUtil.StringToInt(version));
        Assert.Equal(Enumerable.Repeat("RUNTIME_ERROR", reports), reported.Keys);
    }

    /// <summary>
    /// Equal versions count as new. 1.1000.0 and 2.0.0 are both 20000000 as one number, and
    /// 1.0.10000 equals 1.1.0 in the same way, so only a comparison by parts tells them apart.
    /// 300.0.0 would be 3000000000, more than an int holds.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.2.3", true)]
    [InlineData("1.2.3", "1.2.4", false)]
    [InlineData("1.1000.0", "2.0.0", false)]
    [InlineData("1.0.10000", "1.1.0", false)]
    [InlineData("300.0.0", "299.0.0", true)]
    [InlineData("", "1.0.0", false)]
    [InlineData("x", "", true)]
    [InlineData("0.0.0", "x", true)]
    public void TheNewerVersionIsFoundPartByPart(string current, string other, bool isNew)
    {
        using var reported = new Reports();
        Assert.Equal(isNew, VersionUtil.IsCurrentNew(current, other));
    }

    [Fact]
    public void PartsOfAVersionCanBeRaisedAndReplaced()
    {
        Assert.Equal("1.2.4", VersionUtil.UpMinor("1.2.3"));
        // The third part carries: 10029999 + 1 = 10030000, which reads as 1.3.0.
        Assert.Equal("1.3.0", VersionUtil.UpMinor("1.2.9999"));
        Assert.Equal("1.3.3", VersionUtil.UpMajor("1.2.3"));
        // Set takes the new value already multiplied by its scale: 4 becomes 40000000 for the main
        // part, 5 becomes 50000 for the major one.
        Assert.Equal("4.2.3", VersionUtil.Set("1.2.3", VersionUtil.MainScale, 40000000));
        Assert.Equal("1.5.3", VersionUtil.Set("1.2.3", VersionUtil.MajorScale, 50000));
        Assert.Equal("1.2.7", VersionUtil.Set("1.2.3", VersionUtil.MinorScale, 7));
    }

    [Fact]
    public void BuildsAndFilesAreNamedAfterTheVersion()
    {
        // The bundle code has other weights: 10000000 + 2 * 100000 + 3 * 1000, which leaves the
        // last three digits for a fourth part.
        Assert.Equal(10203000, VersionUtil.StringToBundleCode("1.2.3"));
        Assert.Equal(10203004, VersionUtil.StringToBundleCode("1.2.3.4"));
        // Of four parts the first two are joined, 1 and 2 to 12, and the line end is dropped.
        // Three parts give the fixed 1.1.1.
        Assert.Equal("12.3.4", VersionUtil.GetThreePartsVersion("1.2.3.4\n"));
        Assert.Equal("1.1.1", VersionUtil.GetThreePartsVersion("1.2.3"));
        Assert.Equal("prod/deploy/1.0.0/deploy_1.0.0__standalone.amf3", VersionUtil.GetSettingsUrl("1.0.0", ""));
        Assert.Equal("prod/deploy/1.0.0/deploy_1.0.0_en.amf3", VersionUtil.GetSettingsUrl("1.0.0", "en", ""));
    }
}
