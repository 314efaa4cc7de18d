/*
 * Checks the text helpers under the readers: Utf8String, which compares and converts UTF-8 bytes
 * and .NET strings, KeyAndIndex, which holds a member name or a list position, and Hex. The cases
 * cover damaged or unusual encodings, bytes that change after wrapping, and comparisons that must
 * not allocate.
 */
using Pordex.Share;

namespace Quarn.Client.Tests.Serialization;

public class Utf8Tests
{
    [Theory]
    [InlineData("", "")]
    [InlineData("id", "69 64")]
    [InlineData("é€", "C3 A9 E2 82 AC")]
    [InlineData("a😀", "61 F0 9F 98 80")]
    public void TextsBecomeUtf8AndComeBack(string text, string hex)
    {
        var bytes = Documents.FromHex(hex);
        var utf8 = new Utf8String(text, 0, -1);
        Assert.True(utf8.Equals(bytes));
        Assert.True(utf8.Equals(text));
        Assert.True(utf8.Equals(new Utf8String(bytes, 0, -1)));
        Assert.Equal(text, utf8.ToString());
        // CalculateSize counts bytes and Utf8Length counts UTF-16 units: "a😀" has 5 bytes but a
        // length of 3.
        Assert.Equal(bytes.Length, Utf8String.CalculateSize(text, 0, -1));
        Assert.Equal(text.Length, Utf8String.Utf8Length(bytes, 0, -1));
        Assert.False(utf8.Equals(text + "b"));
        Assert.False(utf8.Equals(text.ToUpperInvariant() + "b"));
    }

    /// <summary>
    /// The first case encodes each surrogate as three bytes, and the two join into one character. A
    /// five-byte form, a lone continuation byte and a value above 10FFFF each give a single
    /// replacement character.
    /// </summary>
    [Theory]
    [InlineData("ED A0 BD ED B8 80", "😀")] // each half on its own
    [InlineData("F8 80 80 80 80 61", "\uFFFDa")]
    [InlineData("80", "\uFFFD")]
    [InlineData("F4 9F BF BF", "\uFFFD")]
    public void OtherEncodersAreUnderstood(string hex, string text)
    {
        var bytes = Documents.FromHex(hex);
        Assert.Equal(text, new Utf8String(bytes, 0, -1).ToString());
        Assert.Equal(text.Length, Utf8String.Utf8Length(bytes, 0, -1));

        // What is no character equals none.
        Assert.Equal(!text.Contains('\uFFFD'), new Utf8String(bytes, 0, -1).Equals(text));
    }

    /// <summary>
    /// Here the bytes end before the character does: C3 needs one more byte and F0 needs three.
    /// That throws, unlike the complete but invalid sequences, which are replaced.
    /// </summary>
    [Theory]
    [InlineData("C3")]
    [InlineData("61 F0 9F 98")]
    public void ACutCharacterIsAnError(string hex) =>
        Assert.Throws<InvalidDataException>(() => Utf8String.Utf8ToString(Documents.FromHex(hex), 0, -1, 0, -1));

    [Fact]
    public void SharedBytesAreComparedAsTheyAreNow()
    {
        var bytes = "id"u8.ToArray();
        var shared = new Utf8String(new Pordex.Share.Buffer(bytes, bytes.Length));
        const string text = "id";
        Assert.True(shared.Equals(text));
        // The buffer shares this array, so a comparison remembered from before the change would
        // give the wrong answer.
        bytes[0] = (byte)'a';
        Assert.False(shared.Equals(text));
    }

    [Fact]
    public void ComparingKeysAllocatesNothing()
    {
        Utf8String[] columns = [new("id", 0, -1), new("größe", 0, -1), new("title", 0, -1)];
        // One key holds a string and the other UTF-8 bytes; each equals just the middle column,
        // which makes two matches.
        var text = new KeyAndIndex();
        text.Set("größe");
        var bytes = new KeyAndIndex();
        bytes.Set(columns[1]);

        var matches = 0;
        Assert.Equal(0, Garbage.Of(() =>
        {
            // Reset inside the measured action, so the count stays 2 however often the action is
            // run.
            matches = 0;
            foreach (var column in columns)
            {
                if (text.Equals(column))
                    matches++;

                if (bytes.Equals(column))
                    matches++;
            }
        }));
        Assert.Equal(2, matches);
    }

    [Fact]
    public void AKeyIsATextBytesOrAPlaceInAList()
    {
        var key = new KeyAndIndex();
        key.Clear();
        Assert.Equal(("-1", -1, true), (key.ToString(), key.ToLong(), key.IsEmptyKey()));

        // The position set here survives the two texts that follow and shows again once Size is 0,
        // when the key reads as 3.
        key.Set(3);
        key.Set(new Utf8String("42", 0, -1));
        Assert.Equal(("42", 42, 2), (key.ToString(), key.ToLong(), key.Size));

        key.Set("a-7");
        // ToLong passes over the letter and reads the number after it, sign included.
        Assert.Equal(("a-7", -7, 3), (key.ToString(), key.ToLong(), key.Size));

        key.Size = 0;
        Assert.Equal(("3", 3, true), (key.ToString(), key.ToLong(), key.IsEmptyKey()));
    }

    /// <summary>
    /// 8000000000000000 is one more than long.MaxValue and is refused rather than read as a
    /// negative number.
    /// </summary>
    [Theory]
    [InlineData("ff", 255L)]
    [InlineData("7FFFFFFFFFFFFFFF", long.MaxValue)]
    [InlineData("8000000000000000", null)]
    [InlineData("fg", null)]
    [InlineData("", null)]
    public void HexNumbersAreRead(string text, long? value) => Assert.Equal(value, Hex.TryConvert(text, out var number) ? number : null);

    /// <summary>
    /// Refused are a character that is no hex digit, an odd number of digits and a letter outside
    /// ASCII; each gives null, not an exception.
    /// </summary>
    [Theory]
    [InlineData("0aFF", "0A-FF")]
    [InlineData("0x", null)]
    [InlineData("0a0", null)]
    [InlineData("0ā", null)]
    public void HexBytesAreRead(string text, string? bytes)
    {
        var converted = Hex.Convert(text);
        Assert.Equal(bytes, converted == null ? null : Hex.HexDump(converted, 0, converted.Length));
    }
}
