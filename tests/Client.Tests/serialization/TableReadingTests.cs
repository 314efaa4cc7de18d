/*
 * Covers reading tables row by row with DeserializationUtils. A parser is first moved onto the
 * outer value with ParseValue; GetElements then calls back for each row, and Deserialize hands
 * each cell to RowReader, which matches the key against its column names. ReadRows runs the same
 * table through JSON and AMF and demands equal rows. The rest covers cell conversions, misplaced
 * values and allocation.
 */
using Pordex.Serialization;
using Pordex.Share;
using static Pordex.Serialization.DeserializationUtils;

namespace Quarn.Client.Tests.Serialization;

public class TableReadingTests
{
    [Fact]
    public void ColumnsAreMatchedByNameAndUnknownOnesAreSkipped()
    {
        // The nested "id":9 must vanish with the skipped column instead of overwriting the row's
        // own id. Absent cells keep the defaults of Row, and ids given as 2.9 and "3" become 2 and
        // 3.
        var rows = ReadRows("""[{"title":"one","extra":[1,{"id":9}],"id":1},{"id":2.9},{"id":"3","weight":1,"title":null}]""");
        Assert.Equal([new Row(1, 0, "one"), new Row(2, 0, null), new Row(3, 1, null)], rows);
    }

    /// <summary>
    /// The names of the rows are only keys; the ids come from the cells.
    /// </summary>
    [Fact]
    public void RowsMayBeNamed() => Assert.Equal([new Row(1, 0, null), new Row(2, 0, null)], ReadRows("""{"1":{"id":1},"2":{"id":2}}"""));

    [Theory]
    [InlineData("""[5,{"id":1}]""")] // a number in a row's place
    [InlineData("""[[1],{"id":1}]""")]
    [InlineData("""[{"id":{"id":1}}]""")] // an object in a cell's place
    [InlineData("""[{"id":null}]""")]
    public void AValueOutOfPlaceFailsInsteadOfTakingItsNeighbours(string json) =>
        Assert.True(Record.Exception(() => ReadRows(json)) is InvalidDataException or InvalidCastException);

    /// <summary>
    /// The empty callback leaves the nested object or list unread, so the parser is not where the
    /// next element should begin, and GetElements throws.
    /// </summary>
    [Theory]
    [InlineData("""{"a":{"b":1},"c":2}""")]
    [InlineData("""[[1],2]""")]
    public void ACallbackMustReadWhatItGets(string json)
    {
        var parser = Open(json);
        Assert.Throws<InvalidDataException>(() => GetElements(parser, _ => { }));
    }

    [Fact]
    public void ListElementsAreNumbered()
    {
        var parser = Open("[7,8]");
        var seen = new List<string>();
        // A list element has its position as key, so the first is seen as "0:7".
        GetElements(parser, element => seen.Add($"{DeserializeKeyInt(element)}:{DeserializeString(element)}"));
        Assert.Equal(["0:7", "1:8"], seen);
    }

    /// <summary>
    /// Whole numbers keep their low bits: 4294967301 is 2^32 + 5 and gives 5, 300 - 256 gives 44.
    /// Reals lose their fraction first, so -2.9 becomes -2 and, as uint, 2^32 - 2. Texts outside
    /// the range and the real 3e9 throw instead. A Type in the last column stands for the expected
    /// exception.
    /// </summary>
    public static TheoryData<string, Func<IParser, object?>, object?> Conversions => new()
    {
        { "2.9", parser => DeserializeInt(parser), 2 },
        { "-2.9", parser => DeserializeInt(parser), -2 },
        { "-2.9", parser => DeserializeUint(parser), 4294967294 },
        { "\" 42 \"", parser => DeserializeInt(parser), 42 },
        { "4294967301", parser => DeserializeInt(parser), 5 },
        { "-1", parser => DeserializeUlong(parser), ulong.MaxValue },
        { "300", parser => DeserializeByte(parser), (byte)44 },
        { "2", parser => DeserializeBool(parser), true },
        { "\"True\"", parser => DeserializeBool(parser), true },
        { "\"1.5\"", parser => DeserializeFloat(parser), 1.5f },
        { "7", parser => DeserializeDouble(parser), 7.0 },
        { "7", parser => DeserializeString(parser), "7" },
        { "true", parser => DeserializeString(parser), "True" },
        { "null", parser => DeserializeString(parser), null },
        { "null", parser => DeserializeNullableInt(parser), null },
        { "[]", parser => DeserializeString(parser), "Undefined" },
        { "\"4.2\"", parser => DeserializeInt(parser), typeof(FormatException) },
        { "\"3000000000\"", parser => DeserializeInt(parser), typeof(OverflowException) },
        { "3e9", parser => DeserializeInt(parser), typeof(OverflowException) },
        { "null", parser => DeserializeInt(parser), typeof(InvalidCastException) },
        { "true", parser => DeserializeInt(parser), typeof(InvalidCastException) },
        { "1.5", parser => DeserializeBool(parser), typeof(InvalidCastException) },
    };

    [Theory]
    [MemberData(nameof(Conversions))]
    public void CellsConvertToTheTypeOfTheirColumn(string json, Func<IParser, object?> read, object? expected)
    {
        var parser = Open(json);
        // A Type is never a cell value in the table, so it can mark the failing cases.
        if (expected is Type error)
            Assert.IsType(error, Record.Exception(() => read(parser)));
        else
            Assert.Equal(expected, read(parser));
    }

    [Fact]
    public void ReadingNumbersAllocatesNothing()
    {
        var json = "[" + string.Join(',', Enumerable.Repeat("""{"weight":1.5,"id":70000}""", 100)) + "]";
        // Converted to AMF up front, so that neither parsing JSON nor building nodes counts
        // towards the measured reading.
        var document = new MemoryStream(Documents.WriteAmf(Documents.ReadJson(json)));
        // Opened on no bytes just to get a parser with its state buffer attached; Rewind gives it
        // the document.
        var parser = Documents.AmfParser([]);
        var row = new Row();
        // Created once and always filling the same row, because a new delegate or Row per reading
        // would itself count as garbage.
        Action<IParser> readRow = element => Deserialize(element, RowReader.Instance, row);

        // The first reading fills the reference tables, which then stay.
        Rewind();
        GetElements(parser, readRow);
        // A reading uses the parser up, so Rewind is passed along to prepare it again.
        Assert.Equal(0, Garbage.Of(() => GetElements(parser, readRow), prepare: Rewind));
        Assert.Equal(new Row(70000, 1.5f, null), row);

        // Clears the parser, gives it the document and steps onto the outer list, where
        // GetElements expects it to stand.
        void Rewind()
        {
            parser.Clear();
            parser.SetStream(document);
            parser.ParseValue();
        }
    }

    private static IParser Open(string json)
    {
        var parser = Documents.JsonParser(json);
        parser.ParseValue();
        return parser;
    }

    private static List<Row> ReadRows(string json)
    {
        var fromJson = Read(Open(json));
        var amf = Documents.AmfParser(Documents.WriteAmf(Documents.ReadJson(json)));
        amf.ParseValue();
        Assert.Equal(fromJson, Read(amf));
        return fromJson;

        static List<Row> Read(IParser parser)
        {
            var rows = new List<Row>();
            // Passes null for the row, so a new one is supplied for each element; reusing one
            // would make the list hold the same object repeatedly.
            GetElements(parser, element => rows.Add((Row)Deserialize(element, RowReader.Instance, null)!));
            return rows;
        }
    }

    /// <summary>
    /// A record, so that the tests compare rows by value. The properties are declared again with
    /// setters, since positional ones could not be assigned cell by cell.
    /// </summary>
    private sealed record Row(int Id, float Weight, string? Title)
    {
        public Row() : this(0, 0, null)
        {
        }

        public int Id { get; set; } = Id;

        public float Weight { get; set; } = Weight;

        public string? Title { get; set; } = Title;
    }

    private sealed class RowReader : IDeserializer
    {
        public static readonly RowReader Instance = new();

        /// <summary>
        /// Built once for the class, so matching a key creates no new names for each row.
        /// </summary>
        private static readonly Utf8String Id = new("id", 0, -1);
        private static readonly Utf8String Weight = new("weight", 0, -1);
        private static readonly Utf8String Title = new("title", 0, -1);

        public object? Deserialize(IParser parser, object? deserializable) => DeserializationUtils.Deserialize(parser, this, deserializable);

        /// <summary>
        /// Runs once for each cell, with the parser on its value. Every branch consumes that value,
        /// unknown columns through Stub; a nested value left unread would make the reading fail.
        /// </summary>
        public object DeserializationCallback(IParser parser, object? deserializable)
        {
            var row = (Row)deserializable!;
            // Refers to the key inside the state buffer, where the parser keeps that of the
            // current cell.
            ref var key = ref parser.GetStateBuffer()!.KeyAndIndex;
            if (key.Equals(Id))
                row.Id = DeserializeInt(parser);
            else if (key.Equals(Weight))
                row.Weight = DeserializeFloat(parser);
            else if (key.Equals(Title))
                row.Title = DeserializeString(parser);
            else
                Stub(parser);

            return row;
        }

        public Type GetTargetType() => typeof(Row);
    }
}
