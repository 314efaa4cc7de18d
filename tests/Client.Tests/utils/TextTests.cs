/*
 * Checks how texts are built, converted and shortened, mostly as pairs of input and exact output.
 * Where a helper could depend on its surroundings, the test controls them: line endings are made
 * equal before comparing, the culture is switched to Turkish, and warnings are caught by a report
 * collector.
 */
using System.Globalization;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Utils;

public sealed class TextTests
{
    [Fact]
    public void ModelsPrintThemselvesInIndentedBlocks()
    {
        var builder = new TabbedStringBuilder();
        builder.Append("Ads: ");
        builder.OpenBlock(newLine: false);
        builder.AppendLineEnd();
        builder.AppendLineFormat("NoAdsFlag: {0}", true);
        // The extra tab puts these lines one level deeper than the block, at eight spaces. The
        // final line break adds no empty line.
        builder.AppendBlock("a\nb\n", addExtraTab: true);
        // From here on, line breaks inside a text become spaces, so "c\nd" stays on one line.
        builder.squashMultiline = true;
        builder.AppendLine("c\nd");
        builder.CloseBlock();
        // The loop body writes the items, while the enumeration itself adds the comma and line
        // break between them.
        foreach (var item in builder.AppendEnumeration(["A", "B"], newLine: true))
            builder.Append(item);

        Assert.Equal("Ads: {\n    NoAdsFlag: True\n        a\n        b\n    c d\n}\n\nA,\nB", builder.ToString().ReplaceLineEndings("\n"));
    }

    [Fact]
    public void ThePrefixStandsOnEitherSideOfTheIndentation()
    {
        var builder = new TabbedStringBuilder { Prefix = "> " };
        // The increment deepens the indentation by one level of four spaces.
        builder++;
        Assert.Equal("    > ", builder.Tab);
        builder.leftPrefix = true;
        builder++;
        Assert.Equal(">         ", builder.Tab);
    }

    [Theory]
    [InlineData("max_speed", "MaxSpeed")]
    [InlineData("XML_parser", "XmlParser")]
    [InlineData("level_2nd_item", "Level2NdItem")]
    [InlineData("max_id", "MaxId")]
    [InlineData("maxSpeed", "MaxSpeed")]
    [InlineData("", "")]
    public void KeysBecomeMemberNamesInEveryCulture(string key, string name)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("tr-TR");
        try
        {
            Assert.Equal(name, TextUtils.ToCamelCase(key));
        }
        finally
        {
            // Later tests on this thread must not inherit the Turkish rules.
            CultureInfo.CurrentCulture = before;
        }
    }

    /// <summary>
    /// A mark is a hexadecimal code between two percent signs: 263A is ☺ and 21 is the exclamation
    /// mark. A single percent sign stays.
    /// </summary>
    [Theory]
    [InlineData("A%263A%B 5%", "A☺B 5%")]
    [InlineData("%263A%%21%", "☺!")]
    [InlineData("no", "no")]
    public void OnlyUnicodeMarksAreReplaced(string text, string replaced) => Assert.Equal(replaced, TextUtils.ReplaceUnicodeCharacters(text));

    [Fact]
    public void AMarkThatIsNoCharacterStaysAndIsReported()
    {
        using var reports = new Reports();
        // FFFFFF is valid hexadecimal but lies above 10FFFF, the last Unicode code point.
        Assert.Equal("%FFFFFF%", TextUtils.ReplaceUnicodeCharacters("%FFFFFF%"));
        Assert.Equal([ExcMap.RUNTIME_WARNING], reports.Keys);
    }

    [Fact]
    public void SmallConversions()
    {
        Assert.Equal("привет", TextUtils.ConvertEnToRuByKeyBoard("Ghbdtn"));
        Assert.Equal("m/", TextUtils.ConvertRuToEnByKeyBoard("ь."));
        Assert.Equal("MAX_SPEED", TextUtils.ToUpperUnderscore("max speed"));
        // The cut falls back to the end of a whole word, and the dots still fit in the limit of 9.
        Assert.Equal("Hello...", TextUtils.Clamp("Hello world again", 9));
        Assert.Equal("short", TextUtils.Clamp("short", 9));
        // The outermost quotes stay as they are; just those between them are escaped.
        Assert.Equal("""say "a \"b\" c" now""", TextUtils.Escape("""say "a "b" c" now"""));
        // Empty and unreadable parts are dropped, so positions in the result may differ from those
        // in the text.
        Assert.Equal([1, 3], TextUtils.GetArray("1;x;;3", ';'));
        Assert.Equal(1234, TextUtils.Concat(12, 34));
        Assert.True(TextUtils.TryGetFirstIntFromStringNonAlloc("item_21_b", out var number));
        Assert.Equal(21, number);
    }
}
