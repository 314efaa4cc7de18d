/*
 * Checks how marked-up text is turned into glyph items, sizes, lines and sprites, without any
 * scene. Read builds a fresh layout, parses the text in the medium face and then breaks it at a
 * width, so a test compares finished layouts. Items hold glyphs and not characters, and
 * CharacterOf turns them back into text that can be compared. Sprite assets and the console are
 * shared beyond a single layout, so the tests that touch them undo their changes.
 */
using System.Text;

namespace Quarn.Engine.Tests.Text;

public class TextLayoutTests
{
    /// <summary>
    /// The expected text shows an item's colour in brackets after its character. Six digits get the
    /// alpha FF, and closing an inner colour brings the outer one back. A closing tag with nothing
    /// open vanishes, while a colour name or an unknown tag stays as plain text.
    /// </summary>
    [Theory]
    [InlineData("Level 12", "Level 12")]
    [InlineData("<b>Level</b> 12", "Level 12")]
    [InlineData("<color=#FF3B00>a<color=#00FF0080>b</color>c</color>d", "a[FF3B00FF]b[00FF0080]c[FF3B00FF]d")]
    [InlineData("a<color=#FF3B00>b", "ab[FF3B00FF]")] // one left open lasts to the end
    [InlineData("a</color>b</b>", "ab")]
    [InlineData("<color=red>a</color>", "<color=red>a")]
    [InlineData("a < b > c <i>d</i>", "a < b > c <i>d</i>")]
    [InlineData("at Map`2<TKey, TValue>.<Find>b__0(List<B> <x", "at Map`2<TKey, TValue>.<Find>b__0(List<B> <x")]
    public void ReadsKnownTagsAndLeavesEverythingElse(string text, string expected)
    {
        var layout = Read(text);
        var shown = new StringBuilder();
        foreach (var item in layout.Items)
        {
            shown.Append(CharacterOf(item));
            if (item.Color is { } color)
                shown.Append($"[{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}]");
        }

        Assert.Equal(expected, shown.ToString());
    }

    [Fact]
    public void SizesNestAndMeasureLikeTheSameTextSetInThatSize()
    {
        float small = Read("Привет").Width;
        Assert.Equal(Read("Привет", size: 20).Width, Read("<size=20>Привет</size>").Width, 3);
        Assert.Equal(Read("Привет", size: 20).Height, Read("<size=#20>Привет").Height, 3);
        // The inner size replaces the outer one instead of multiplying it, so the result is as
        // wide as the default size of 10.
        Assert.Equal(small, Read("<size=20><size=10>Привет</size></size>").Width, 3);
        Assert.True(Read("<b>Привет</b>").Width > small);
    }

    /// <summary>
    /// A space stays at the end of the line it closes, and a hyphen inside a word stays before the
    /// break. A hyphen in front of a figure moves along with it. A word longer than the line is cut
    /// where it stops fitting, and a final line break opens one more, empty line.
    /// </summary>
    [Theory]
    [InlineData("one two three", "one two |three")]
    [InlineData("one\ntwo", "one|two")]
    [InlineData("a well-known one", "a well-|known |one")]
    [InlineData("0000000 -5", "0000000 |-5")]
    [InlineData("incomprehensible", "incompre|hensible")]
    [InlineData("", "")]
    [InlineData("one\n\nsix\n", "one||six|")]
    public void BreaksLinesAtSpacesHyphensAndInLongWords(string text, string expected)
    {
        // Wide enough for eight figures.
        var layout = Read(text, width: Read("00000000").Width);
        var lines = new List<string>();
        foreach (var line in layout.Lines)
            lines.Add(string.Concat(layout.Items.Slice(line.First, line.Count).ToArray().Select(CharacterOf)));
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Fact]
    public void ATextFitsIntoItsOwnWidthAtAnySize()
    {
        // The fractional sizes give widths that don't sum up evenly in floating point. Rounding
        // must not push the last word out of a width that was measured from the same text, while
        // one percent less has to give a second line.
        for (float size = 7; size < 60; size += 0.7f)
        {
            float width = Read("Сбей 12 врагов, hold out", size).Width;
            Assert.Equal(1, Read("Сбей 12 врагов, hold out", size, width).Lines.Length);
            Assert.Equal(2, Read("Сбей 12 врагов, hold out", size, width * 0.99f).Lines.Length);
        }
    }

    [Fact]
    public void ACharacterThatNoFontHasIsABoxAndOneWarning()
    {
        // Its end takes the warning out of the console, where a later test would find it.
        using var host = TestHost.Start();
        var warnings = new List<string>();
        void Listen(string text, string stack, LogKind kind) => warnings.Add(text);
        EngineConsole.Received += Listen;
        float width = Read("\u4E00").Width;
        // The box is as wide in the bold face as in the medium one. The character is read three
        // times in two faces by now and must still have warned just once.
        Assert.Equal(width * 2, Read("\u4E00<b>\u4E00</b>").Width, 3);
        // Both conversions of Listen give equal delegates, since they share method and closure, so
        // this takes out the one added above.
        EngineConsole.Received -= Listen;
        Assert.True(width > 0);
        Assert.Contains("U+4E00", Assert.Single(warnings));
    }

    [Fact]
    public void ASpriteTakesRoomOnceItsAssetIsThere()
    {
        const string tag = "<sprite=\"icon12\" index=0 tint=1>";
        Assert.Equal(0, Read(tag, size: 100).Width);

        var texture = new Texture(64, 32);
        var asset = new SpriteAsset { Name = "icon12" };
        // The last argument scales the glyph by 0.5: at size 100 its height is the ascent times
        // 50, and 64 by 32 pixels make it twice as wide as high.
        asset.Glyphs.Add(new SpriteGlyph(new Sprite(texture, new Rect(0, 0, 64, 32), default), 64, 32, 0, 24, 64, new Rect(0, 0, 64, 32), 0.5f));
        SpriteAssets.Add(asset);
        // The list of assets outlives the test, so the asset is taken out even when an assertion
        // fails.
        try
        {
            var layout = Read(tag, size: 100);
            var sprite = Assert.Single(layout.Sprites.ToArray());
            Assert.True(sprite.IsTinted);
            Assert.Equal(FontFace.Medium.Ascent * 50, sprite.Shape.Height, 3);
            Assert.Equal(sprite.Shape.Height * 2, layout.Width, 3);
            // An index that the asset doesn't have takes no room, just like a missing asset.
            Assert.Equal(0, Read("<sprite=\"icon12\" index=1>").Width);
        }
        finally
        {
            SpriteAssets.Remove(asset);
        }

        Assert.Equal(0, Read(tag).Width);
    }

    /// <summary>
    /// Breaking comes after reading because it works on the items that reading leaves in the
    /// layout. With the infinite default width, only line breaks in the text end a line.
    /// </summary>
    private static TextLayout Read(string text, float size = 10, float width = float.PositiveInfinity)
    {
        var layout = new TextLayout();
        layout.Read(text, FontFace.Medium, size);
        layout.Break(width);
        return layout;
    }

    /// <summary>
    /// Searches from the space up to U+04FF, which covers Latin and Cyrillic, for the first
    /// character whose glyph in either face is the item's. Items that match none, such as sprites,
    /// give an empty string and so drop out of the compared text.
    /// </summary>
    private static string CharacterOf(TextItem item)
    {
        for (int character = ' '; character < 0x500; character++)
        {
            if (FontFace.Medium.Find(character) == item.Glyph || FontFace.Bold.Find(character) == item.Glyph)
                return ((char)character).ToString();
        }

        return "";
    }
}
