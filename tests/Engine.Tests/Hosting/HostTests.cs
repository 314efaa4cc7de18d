/*
 * Checks what depends on a living host: that there is only one, and how it treats random numbers,
 * web addresses and the culture. These tests dispose each host they start, for one left alive
 * would make the next start throw. The last test needs no host, as it only maps cultures to
 * languages.
 */
using System.Globalization;

namespace Quarn.Engine.Tests.Hosting;

public sealed class HostTests
{
    [Fact]
    public void OneHostLivesAtATime()
    {
        using (TestHost.Start())
            Assert.Throws<InvalidOperationException>(TestHost.Start);
        using var next = TestHost.Start();
        // The frame count starts anew with the new host.
        next.Step();
        Assert.Equal(1, Time.FrameCount);
    }

    [Fact]
    public void WithoutASeedEachRunHasRandomNumbersOfItsOwn()
    {
        // Each call starts and disposes a host, so the two numbers come from two runs; they are
        // equal by chance about once in two billion.
        Assert.NotEqual(FirstNumber(), FirstNumber());

        static int FirstNumber()
        {
            using var host = TestHost.Start();
            return RandomSource.Global.Next(int.MaxValue);
        }
    }

    [Theory]
    [InlineData("https://example.com/a b?c=\"d\"", "https://example.com/a%20b?c=%22d%22")]
    [InlineData("HTTP://Example.com", "http://example.com/")]
    [InlineData("/etc/passwd", null)]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("steam://run/1", null)]
    [InlineData("--help", null)]
    [InlineData("", null)]
    public void OnlyWebAddressesReachTheBrowser(string address, string? opened)
    {
        using var host = TestHost.Start();
        // A refused address gives false and leaves the list empty. An accepted one arrives in
        // escaped form, with %20 for a space.
        Assert.Equal(opened != null, Application.OpenUrl(address));
        Assert.Equal(opened == null ? [] : [opened], host.OpenedUrls);
    }

    [Fact]
    public void NumbersInKeysAndFilesDoNotFollowTheUsersCulture()
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("tr-TR");
            // Turkish would write 1,5 and a dotted capital I. The host sets another culture while
            // it lives and gives the old one back when disposed.
            using (TestHost.Start())
                Assert.Equal("1.5 TITLE", $"{1.5} {"title".ToUpper()}");
            Assert.Equal("tr-TR", CultureInfo.CurrentCulture.Name);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Theory]
    [InlineData("en-GB", SystemLanguage.English)]
    [InlineData("pt-BR", SystemLanguage.Portuguese)]
    [InlineData("zh-TW", SystemLanguage.ChineseTraditional)]
    [InlineData("zh-Hans-SG", SystemLanguage.ChineseSimplified)]
    [InlineData("sw-KE", SystemLanguage.Unknown)]
    [InlineData("", SystemLanguage.Unknown)]
    public void LanguagesAreFoundByCulture(string culture, SystemLanguage language) =>
        Assert.Equal(language, SystemLanguages.Of(CultureInfo.GetCultureInfo(culture)));
}
