using Pordex.Container;
using Amf = Pordex.Serialization.Amf;

namespace Quarn.Client.Tests.Serialization;

public class ReferenceTests
{
    [Theory]
    // A name is also a value, and the other way round.
    [InlineData("09 05 01 0A 0B 01 05 69 64 06 00 01 06 00", """[{"id":"id"},"id"]""")]
    // An object that comes three times, then a text that comes after the ones in it.
    [InlineData("09 0B 01 0A 0B 01 03 61 06 03 62 01 0A 02 0A 02 06 03 63 06 04", """[{"a":"b"},{"a":"b"},{"a":"b"},"c","c"]""")]
    // The second time, a list inside the repeated object is not counted again.
    [InlineData("09 09 01 0A 0B 01 03 61 09 03 01 04 07 01 0A 02 09 03 01 04 08 09 06", """[{"a":[7]},{"a":[7]},[8],[8]]""")]
    // Unnamed elements beside named ones are passed over, but the text in them counts.
    [InlineData("09 05 01 09 05 03 61 04 01 01 06 03 62 09 01 01 06 02", """[{"a":1},"b"]""")]
    public void ReferencesPointToWhatTheWriterNumbered(string amf, string json)
    {
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(Documents.FromHex(amf))));
        Assert.Equal(json, Documents.WriteJson(Documents.ReadAmf(Documents.FromHex(amf), stringKeys: false)));
    }

    [Fact]
    public void OnlyTheSameListIsWrittenAsReference()
    {
        var shared = new Node();
        shared.SetValue([new Node(1L)]);
        var equal = new Node();
        equal.SetValue([new Node(1L)]);
        var all = new Node();
        all.SetValue([shared, shared, equal]);

        Assert.Equal("09 07 01 09 03 01 04 01 09 02 09 03 01 04 01", Documents.ToHex(Documents.WriteAmf(all)));
        Assert.Equal("[[1],[1],[1]]", Documents.WriteJson(Documents.ReadAmf(Documents.WriteAmf(all))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LargeFilesAreReadInPieces(bool stringKeys)
    {
        var shared = new Node();
        shared.SetValue(new Dictionary<string, Node?> { ["title"] = new Node("title"), ["größe"] = new Node(1.5) });
        var all = new Node();
        all.SetValue([shared, new Node(new string('x', 50_000)), shared, .. Enumerable.Range(0, 20_000).Select(id => new Node((long)id)), shared]);

        // The array of this stream is hidden, as that of a file is.
        var parser = new Amf.Parser(new MemoryStream(Documents.WriteAmf(all)), stringKeys, useEncoding: false, mapThreshold: 128);
        Assert.True(all.Equals(new Node().Deserialize(parser)));
    }
}
