/*
 * Checks how MessageContainer builds a log text: Format or LogFormat sets the input, Render makes
 * the text, and ToString is read last.
 */
namespace Quarn.Client.Tests.Logging;

public sealed class MessageContainerTests
{
    [Theory]
    [InlineData("a {0} b {1}", "x", null, "a x b null")]
    [InlineData("{0}{0}{1}", "x", "", "xxnull")]
    [InlineData("{4} {a} {{1} {0", "x", "y", "{4} {a} {y {0")]
    [InlineData("{0}", "{1}", "y", "{1}")]
    [InlineData("", null, null, "Empty message")]
    public void MarksAreReplacedAndAllElseIsCopied(string format, string? first, string? second, string expected)
    {
        var line = new MessageContainer();
        line.Format(format, first, second);
        line.Render();
        Assert.Equal(expected, line.ToString());
    }

    [Fact]
    public void ALongTextIsCutWithItsCategory()
    {
        var line = new MessageContainer();
        line.LogFormat(LogCategory.Warning, new string('x', 20000));
        line.Render();
        // The prefix "[Warning]: " has 11 characters, so the whole text is exactly BUFFER_LENGTH
        // long.
        Assert.Equal("[Warning]: " + new string('x', MessageContainer.BUFFER_LENGTH - 11), line.ToString());
    }
}
