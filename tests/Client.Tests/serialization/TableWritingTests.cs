/*
 * Covers writing objects through an ISerializer. RowWriter.Serialize attaches a state buffer and
 * passes itself to SerializationUtils, which calls back SerializationCallback to write the
 * members; nested rows take the same way again. The tests compare the JSON text directly and the
 * AMF bytes after converting them to JSON.
 */
using Pordex.Serialization;
using Pordex.Share;
using Amf = Pordex.Serialization.Amf;
using Json = Pordex.Serialization.Json;

namespace Quarn.Client.Tests.Serialization;

public class TableWritingTests
{
    private static readonly Utf8String Id = new("id", 0, -1);
    private static readonly Utf8String Next = new("next", 0, -1);
    private static readonly Utf8String Prices = new("prices", 0, -1);
    private static readonly Utf8String Names = new("names", 0, -1);

    [Fact]
    public void AWriterNamesItsMembersAndNeverRestoresKeys()
    {
        // Puts null in a member, a list and a dictionary: each must appear as null in the output,
        // not be left out.
        var row = new Row(1, new Row(2, null, null, null), [5, null], new() { ["de"] = "Höhle", ["en"] = null });
        const string expected = """{"id":1,"next":{"id":2,"next":null,"prices":null,"names":null},"prices":[5,null],"names":{"de":"Höhle","en":null}}""";

        var json = new MemoryStream();
        new RowWriter().Serialize(new Json.Composer(json), row);
        Assert.Equal(expected, System.Text.Encoding.UTF8.GetString(json.ToArray()));

        var amf = new MemoryStream();
        new RowWriter().Serialize(new Amf.Composer(amf, useEncoding: true, streamMode: false, mapThreshold: 128), row);
        Assert.Equal(expected, Documents.WriteJson(Documents.ReadAmf(amf.ToArray())));
    }

    [Fact]
    public void LargeUnsignedNumbersAreWrittenAsReals()
    {
        var stream = new MemoryStream();
        var composer = new Json.Composer(stream);
        ExchangerUtils.StateBuffer(composer);
        SerializationUtils.Serialize(composer, ulong.MaxValue);
        // 18446744073709551615 does not fit in a long; as a double it keeps about 17 digits.
        Assert.Equal("1.8446744073709552E+19", System.Text.Encoding.UTF8.GetString(stream.ToArray()));
    }

    /// <summary>
    /// In AMF an empty name marks the end of an object's free properties, so writing one would cut
    /// the object short. JSON has no such limit.
    /// </summary>
    [Fact]
    public void AnEmptyNameIsRefusedWhereItWouldEndTheObject() =>
        Assert.Throws<ArgumentException>(() => Documents.WriteAmf(Documents.ReadJson("""{"":1}""")));

    private sealed record Row(int Id, Row? Next, int?[]? Prices, Dictionary<string, string?>? Names);

    private sealed class RowWriter : ISerializer
    {
        public void Serialize(IComposer composer, object? value)
        {
            ExchangerUtils.StateBuffer(composer);
            SerializationUtils.Serialize(composer, this, value);
        }

        public void SerializationCallback(IComposer composer, object value)
        {
            var row = (Row)value;
            // The order of these calls is the order of the members in the output, which the
            // expected text fixes.
            SerializationUtils.Serialize(composer, Id, row.Id);
            // Recurses with this same writer until Next is null.
            SerializationUtils.Serialize(composer, this, row.Next, Next);
            // The method group resolves to the overload for the element type, here int? and below
            // string.
            SerializationUtils.Serialize(composer, row.Prices, SerializationUtils.Serialize, Prices);
            SerializationUtils.Serialize(composer, row.Names, SerializationUtils.Serialize, Names);
        }
    }
}
