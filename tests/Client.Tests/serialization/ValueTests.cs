/*
 * Pins down how single values and small documents look in AMF and JSON. Documents does the
 * conversions, with Node as the common form between them. Most cases go from one format to the
 * other and compare the exact text or bytes; others give the JSON reader loose input and check the
 * strict output.
 */
using Pordex.Container;

namespace Quarn.Client.Tests.Serialization;

public class ValueTests
{
    /// <summary>
    /// The last case shows the references: 06 00 repeats the first text, "a", and in the second
    /// object 01 reuses the class description of the first while 00 repeats the name. The integers
    /// sit at the edges of each length; a fourth byte carries 8 bits, so 80 C0 80 00 is 64 * 32768
    /// = 2097152.
    /// </summary>
    [Theory]
    [InlineData("01", "null")]
    [InlineData("02", "false")]
    [InlineData("03", "true")]
    [InlineData("04 00", "0")]
    [InlineData("04 7F", "127")]
    [InlineData("04 81 00", "128")]
    [InlineData("04 81 48", "200")]
    [InlineData("04 FF 7F", "16383")]
    [InlineData("04 81 80 00", "16384")]
    [InlineData("04 FF FF 7F", "2097151")]
    [InlineData("04 80 C0 80 00", "2097152")]
    [InlineData("04 BF FF FF FF", "268435455")]
    [InlineData("04 C0 80 80 00", "-268435456")]
    [InlineData("04 FF FF FF FF", "-1")]
    [InlineData("05 40 0C 00 00 00 00 00 00", "3.5")]
    [InlineData("05 54 B2 49 AD 25 94 C3 7D", "1E+100")]
    [InlineData("06 01", "\"\"")]
    [InlineData("06 07 61 62 63", "\"abc\"")]
    [InlineData("06 11 C3 A9 F0 9F 98 80 0A 22", "\"é😀\\n\\\"\"")]
    [InlineData("06 07 ED A0 BD", "\"\\ud83d\"")]
    [InlineData("09 01 01", "[]")]
    [InlineData("09 05 01 04 01 04 02", "[1,2]")]
    [InlineData("0A 0B 01 01", "{}")]
    [InlineData("0A 0B 01 03 61 04 05 01", "{\"a\":5}")]
    [InlineData("09 05 01 0A 0B 01 03 61 06 00 01 0A 01 00 01 01", "[{\"a\":\"a\"},{\"a\":null}]")]
    public void BothFormatsReadAndWriteTheSameValue(string amf, string json)
    {
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(Documents.FromHex(amf))));
        // Reads again with keys not kept as strings; the result must not differ.
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(Documents.FromHex(amf), stringKeys: false)));
        Assert.Equal(amf, Documents.ToHex(Documents.WriteAmf(Documents.ReadJson(json))));
    }

    /// <summary>
    /// A whole real such as 3.0 is written as an integer, while 268435456 is 2^28, one too large
    /// for the integer form.
    /// </summary>
    [Theory]
    [InlineData("268435456", "05 41 B0 00 00 00 00 00 00")]
    [InlineData("3.0", "04 03")]
    public void NumbersTakeTheShortestForm(string json, string amf) =>
        Assert.Equal(amf, Documents.ToHex(Documents.WriteAmf(Documents.ReadJson(json))));

    /// <summary>
    /// The reader accepts missing or doubled commas and a missing colon; the writer puts them
    /// right. It escapes only what JSON requires, so é and / come out plain while control
    /// characters stay escaped.
    /// </summary>
    [Theory]
    [InlineData(" { \"id\" 1 , , \"list\" : [ true null ] } ", "{\"id\":1,\"list\":[true,null]}")] // edited by hand
    [InlineData("\"\\u00e9\\uD83D\\uDE00\\/\\b\"", "\"é😀/\\b\"")]
    [InlineData("{\"q\\\"\\u0001\":\"\\u0001\"}", "{\"q\\\"\\u0001\":\"\\u0001\"}")]
    [InlineData("{\"\":1}", "{\"\":1}")]
    [InlineData("-0.5", "-0.5")]
    [InlineData("2e5", "200000")]
    [InlineData("9223372036854775807", "9223372036854775807")]
    public void JsonIsWrittenAsAnyReaderWantsIt(string read, string written) =>
        Assert.Equal(written, Documents.WriteJson(Documents.ReadJson(read)));

    [Fact]
    public void JsonHasNoInfinity()
    {
        var node = new Node();
        // JSON has no notation for these numbers, so the writer puts null in their place.
        node.SetValue([new Node(double.NaN), new Node(double.PositiveInfinity)]);
        Assert.Equal("[null,null]", Documents.WriteJson(node));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADocumentSurvivesBothFormats(bool streamMode)
    {
        // Repeats a title and several member names, so texts and names recur within the one
        // document, next to an empty list, a null and a number too large for a long.
        const string json = """{"levels":[{"id":1,"title":"Höhle 😀","size":[1.5,-2,1E+20]},{"id":2,"title":"Höhle 😀","size":[]}],"title":{"id":null,"ok":true}}""";
        var amf = Documents.WriteAmf(Documents.ReadJson(json), streamMode);
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(amf)));
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(amf, stringKeys: false)));
    }
}
