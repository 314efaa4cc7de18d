/*
 * Feeds broken AMF and JSON to the readers and expects an exception instead of a partial result, a
 * crash or a huge allocation. Cut documents go through AssertEveryCutFails, which tries each
 * proper prefix; AssertFailsCheaply also limits the memory used before the failure. Other tests
 * build input whose cost lies in its structure: deep nesting, and references that multiply a small
 * document.
 */
using System.Text;
using ObrelEngine;
using Pordex.Container;
using Pordex.Serialization;
using Vantel.Amf;

namespace Quarn.Client.Tests.Serialization;

public class DamagedDocumentTests
{
    private const string Valid = """{"levels":[{"id":1,"size":1.5,"title":"Höhle"},{"id":1000,"title":"Höhle"},[[],{}]],"ok":true,"none":null}""";

    [Fact]
    public void AnAmfDocumentCutAnywhereIsAnError()
    {
        var document = Documents.WriteAmf(Documents.ReadJson(Valid));
        AssertEveryCutFails(document, cut => Documents.ReadAmf(cut));
        AssertEveryCutFails(document, cut => Documents.ReadAmf(cut, stringKeys: false));
        AssertEveryCutFails(document, cut =>
        {
            var parser = Documents.AmfParser(cut);
            parser.ParseValue();
            DeserializationUtils.Stub(parser);
            // Passing over a value gives no result to inspect, so the parser's last state decides:
            // anything but ObjectEnd counts as a failure.
            return parser.GetStateBuffer()!.lastResult is EParseValueResult.ObjectEnd ? parser : throw new InvalidDataException();
        });
    }

    /// <summary>
    /// Latin-1 turns each byte into one character, so a cut inside the two bytes of ö still yields
    /// a text, and the reader itself has to notice the missing end.
    /// </summary>
    [Fact]
    public void AJsonDocumentCutAnywhereIsAnError() =>
        AssertEveryCutFails(Encoding.UTF8.GetBytes(Valid), cut => Documents.ReadJson(Encoding.Latin1.GetString(cut)));

    [Fact]
    public void AnObjectGraphCutAnywhereIsAnError()
    {
        var array = new AmfArray([1, 2.5, "Höhle", DateTime.UnixEpoch, new byte[3]]) { ["rows"] = new AmfObject { Properties = { ["id"] = 200 } } };
        AssertEveryCutFails(AmfWriter.Write(new AmfRegistry(), array), cut => AmfReader.Read(new AmfRegistry(), cut));
    }

    [Theory]
    [InlineData("")]
    [InlineData("04 FF FF FF")]
    [InlineData("05 40 0C")]
    [InlineData("06 FF FF FF FF 61")] // a text of 2^28 bytes
    [InlineData("09 FF FF FF FF 01")] // a list of 2^28 elements
    [InlineData("09 05 01 04 01 09 00")] // a list that contains itself
    [InlineData("0A 0B 01 03 61 0A 00 01")] // an object that contains itself
    [InlineData("09 05 01 09 01 01 0A 02")] // a list referred to as an object
    [InlineData("0A 03 01")]
    [InlineData("0A 0B 03 41 01")] // an object of a class
    [InlineData("08 01 00 00 00 00 00 00 00 00")]
    [InlineData("0C 01")]
    [InlineData("06 00")]
    public void MalformedAmfIsAnError(string hex)
    {
        AssertFailsCheaply(hex.Length, () => Documents.ReadAmf(Documents.FromHex(hex)));
        AssertFailsCheaply(hex.Length, () => Documents.ReadAmf(Documents.FromHex(hex), stringKeys: false));
    }

    [Theory]
    [InlineData("\"open")]
    [InlineData("\"\\u12G4\"")]
    [InlineData("1-2")]
    [InlineData("12345678901234567890")]
    [InlineData("nul")]
    [InlineData("[1}")]
    [InlineData("{\"a\":1]")]
    [InlineData("?")]
    public void MalformedJsonIsAnError(string json) => Assert.Throws<InvalidDataException>(() => Documents.ReadJson(json));

    [Theory]
    [InlineData("06 FF FF FF FF 61")]
    [InlineData("0C FF FF FF FF 61")]
    [InlineData("0B FF FF FF FF 61")]
    [InlineData("09 FF FF FF FF 01")]
    [InlineData("0A FF FF FF FB 01")] // an object with 2^25 members
    public void AnObjectGraphReservesNothingForClaimedLengths(string hex) =>
        AssertFailsCheaply(hex.Length, () => AmfReader.Read(new AmfRegistry(), Documents.FromHex(hex)));

    [Fact]
    public void DeepNestingIsAnErrorAndLeavesTheStackAlone()
    {
        // A stack overflow can't be caught in .NET and would end the whole test run, so the
        // readers have to give up before that. Each level is a list with one element.
        const int depth = 100_000;
        byte[] lists = [.. Enumerable.Repeat<byte[]>([0x09, 0x03, 0x01], depth).SelectMany(bytes => bytes), 0x01];
        Assert.Throws<InvalidDataException>(() => Documents.ReadAmf(lists));
        Assert.Throws<InvalidDataException>(() => AmfReader.Read(new AmfRegistry(), lists));
        Assert.Throws<InvalidDataException>(() => Documents.ReadJson(new string('[', depth) + new string(']', depth)));

        // Named elements of a list, with the next level in the unnamed part that is passed over.
        byte[] hidden = [.. Enumerable.Repeat<byte[]>([0x09, 0x03, 0x03, 0x61, 0x01, 0x01], depth).SelectMany(bytes => bytes), 0x01];
        Assert.Throws<InvalidDataException>(() => Documents.ReadAmf(hidden));
    }

    /// <summary>
    /// The last list stands for 10^levels copies of the text: ten billion in the first case, and in
    /// the second 100,000 copies of 8,000 characters, 800 million in all.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(5, 8000)]
    public void ReferencesCannotMultiplyWithoutEnd(int levels, int textSize)
    {
        // The first list holds a text, and each further one holds the one before ten times.
        var document = new List<byte> { 0x09, (byte)(0x01 | levels + 1 << 1), 0x01, 0x09, 0x01 | 1 << 1, 0x01 };
        var text = new Node(new string('x', textSize));
        document.AddRange(Documents.WriteAmf(text));
        for (byte level = 1; level <= levels; level++)
        {
            document.AddRange([0x09, 0x01 | 10 << 1, 0x01]);
            // A clear low bit marks a reference. The outer list has index 0 and the first inner
            // one index 1, so the list written at level n refers to its predecessor as n.
            for (var index = 0; index < 10; index++)
                document.AddRange([0x09, (byte)(level << 1)]);
        }

        var parser = Documents.AmfParser([.. document]);
        parser.ParseValue();
        Assert.Throws<InvalidDataException>(() => DeserializationUtils.Stub(parser));
    }

    [Fact]
    public void TextsAreReadOnceHoweverOftenAFileRefersToTheirTable()
    {
        // All 100 keys share one table instance, on three levels: a million paths lead to the
        // text, but only 100 texts may come out.
        AmfArray Repeat(object content) => new([], Enumerable.Range(0, 100).ToDictionary(index => $"{index}", _ => (object?)content));
        Assert.Equal(100, LoadLocaleDeployTask.TextsIn(Repeat(Repeat(Repeat("text")))).Count());
    }

    private static void AssertEveryCutFails(byte[] document, Func<byte[], object?> read)
    {
        // Without this check, a reader that throws on the whole document too would pass.
        Assert.NotNull(read(document));
        for (var size = 0; size < document.Length; size++)
        {
            var cut = document[..size];
            Assert.True(Record.Exception(() => read(cut)) is InvalidDataException or EndOfStreamException, $"Cut after {size} of {document.Length} bytes.");
        }
    }

    private static void AssertFailsCheaply(int size, Func<object?> read)
    {
        // Counts what this thread allocates, the exception included. Any exception type will do,
        // but 100,000 bytes leave no room for reserving a claimed length such as 2^28.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.NotNull(Record.Exception(() => read()));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000 + size);
    }
}
