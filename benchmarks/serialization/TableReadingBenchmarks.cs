/*
 * Compares two ways of reading the same 20 tables into lists of rows: the JSON serializer of .NET
 * and the Pordex parser with a hand-written reader. WriteTables makes the data once, as JSON, and
 * converts that JSON to the binary form, so both sides hold equal content. In ContentTables the
 * parser calls ReadTable for each table, which calls readRow for each row, which lets RowReader
 * set one property for each key. The parser, the stream, the dictionary and the current list are
 * fields that the runs share, so each run resets them first.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using BenchmarkDotNet.Attributes;
using Pordex.Container;
using Pordex.Serialization;
using Pordex.Share;
using Amf = Pordex.Serialization.Amf;
using Json = Pordex.Serialization.Json;

namespace Quarn.Benchmarks.Serialization;

/// <summary>Reads 20 content tables of 1,000 rows from the game's own format and the same data from JSON.</summary>
public class TableReadingBenchmarks
{
    /// <summary>
    /// The encoding and the map threshold have the same values as in the composer that writes the
    /// stream; change them together.
    /// </summary>
    private readonly Amf.Parser parser = new(null, useStringKeys: true, useEncoding: false, mapThreshold: 128);
    private readonly Action<IParser> readTable;
    private readonly Action<IParser> readRow;
    private MemoryStream amf = new();
    private byte[] json = [];
    private readonly Dictionary<string, List<Row>> tables = [];
    /// <summary>
    /// The list of the table being read. ReadTable replaces it and readRow adds to it.
    /// </summary>
    private List<Row> rows = [];

    public TableReadingBenchmarks()
    {
        // Both delegates are made once, so that no table or row has to allocate one.
        readTable = ReadTable;
        // The lambda reads the field rows at each call, so it adds to the list that ReadTable set
        // last.
        readRow = element => rows.Add((Row)DeserializationUtils.Deserialize(element, RowReader.Instance, new Row())!);
    }

    [GlobalSetup]
    public void WriteTables()
    {
        // A fixed seed gives the same data in each process. The calls run in the order of the
        // properties below, so moving one changes the values.
        var random = new Random(7);
        var tables = new Dictionary<string, List<Row>>();
        for (var table = 0; table < 20; table++)
        {
            // Eighths are exact in a float, from 0 to 999 / 8 = 124.875, so neither format rounds
            // them. Titles differ in each row, while bundles repeat from 50 names.
            tables[$"table_{table}"] = [.. Enumerable.Range(1, 1000).Select(id => new Row
            {
                Id = id,
                IsActive = 1,
                Level = random.Next(100),
                Price = random.Next(100_000),
                MobId = random.Next(1000),
                Sort = id * 10,
                Weight = random.Next(1000) / 8f,
                Speed = random.Next(1000) / 8f,
                Radius = random.Next(1000) / 8f,
                TechTitle = $"row_{table}_{id}",
                Bundle = $"bundle_{random.Next(50)}",
            })];
        }

        json = JsonSerializer.SerializeToUtf8Bytes(tables);
        // Goes through the JSON bytes, so the binary keys are the names given by the attributes on
        // Row.
        var tree = new Node().Deserialize(new Json.Parser(new MemoryStream(json)));
        tree.Serialize(new Amf.Composer(amf, useEncoding: false, streamMode: false, mapThreshold: 128));
        Console.WriteLine($"// 20,000 rows: {amf.Length:N0} bytes, as JSON {json.Length:N0} bytes");
    }

    [Benchmark(Baseline = true, Description = "20,000 rows from JSON")]
    public int SystemTextJson() => JsonSerializer.Deserialize<Dictionary<string, List<Row>>>(json)!.Count;

    [Benchmark(Description = "20,000 rows from a tables file")]
    public int ContentTables()
    {
        // ReadTable uses Add, which throws for a name that is already there, so a second run would
        // fail at its first table without this.
        tables.Clear();
        parser.Clear();
        // Writing and each earlier run leave the position behind the data.
        amf.Position = 0;
        parser.SetStream(amf);
        ExchangerUtils.StateBuffer(parser);
        parser.ParseValue();
        DeserializationUtils.GetElements(parser, readTable);
        return tables.Count;
    }

    private void ReadTable(IParser parser)
    {
        // The name comes first, because reading the rows moves the parser on.
        var name = DeserializationUtils.DeserializeKeyString(parser);
        // A new list, not a cleared one: the old list already belongs to the table before.
        rows = [];
        DeserializationUtils.GetElements(parser, readRow);
        tables.Add(name, rows);
    }

    /// <summary>
    /// The names in the attributes are the keys in both formats. RowReader repeats them as strings,
    /// and a name changed in one place only would leave that property at its default.
    /// </summary>
    public sealed class Row
    {
        [JsonPropertyName("id")]
        public int Id { get; set; }

        [JsonPropertyName("is_active")]
        public int IsActive { get; set; }

        [JsonPropertyName("level")]
        public int Level { get; set; }

        [JsonPropertyName("price")]
        public int Price { get; set; }

        [JsonPropertyName("mob_id")]
        public int MobId { get; set; }

        [JsonPropertyName("sort")]
        public int Sort { get; set; }

        [JsonPropertyName("weight")]
        public float Weight { get; set; }

        [JsonPropertyName("speed")]
        public float Speed { get; set; }

        [JsonPropertyName("radius")]
        public float Radius { get; set; }

        [JsonPropertyName("tech_title")]
        public string? TechTitle { get; set; }

        [JsonPropertyName("bundle")]
        public string? Bundle { get; set; }
    }

    /// <summary>Has the shape of the readers that are generated for the content tables.</summary>
    private sealed class RowReader : IDeserializer
    {
        /// <summary>
        /// Holds no state of its own, so one instance serves all rows.
        /// </summary>
        public static readonly RowReader Instance = new();

        /// <summary>
        /// The keys are converted once here, so that comparing them costs no conversion for each
        /// field.
        /// </summary>
        private static readonly Utf8String Id = (Utf8String)"id";
        private static readonly Utf8String IsActive = (Utf8String)"is_active";
        private static readonly Utf8String Level = (Utf8String)"level";
        private static readonly Utf8String Price = (Utf8String)"price";
        private static readonly Utf8String MobId = (Utf8String)"mob_id";
        private static readonly Utf8String Sort = (Utf8String)"sort";
        private static readonly Utf8String Weight = (Utf8String)"weight";
        private static readonly Utf8String Speed = (Utf8String)"speed";
        private static readonly Utf8String Radius = (Utf8String)"radius";
        private static readonly Utf8String TechTitle = (Utf8String)"tech_title";
        private static readonly Utf8String Bundle = (Utf8String)"bundle";

        /// <summary>
        /// Passes itself on, so that the helper comes back to DeserializationCallback with the keys
        /// of the row.
        /// </summary>
        public object? Deserialize(IParser parser, object? deserializable) => DeserializationUtils.Deserialize(parser, this, deserializable);

        /// <summary>
        /// Sets at most one property in a call and returns the same row. The object must be a Row,
        /// which readRow supplies. The keys are compared in turn, so "id" takes one comparison and
        /// "bundle" eleven; an unknown key goes to Stub and changes nothing in the row.
        /// </summary>
        public object DeserializationCallback(IParser parser, object? deserializable)
        {
            var row = (Row)deserializable!;
            var key = parser.GetStateBuffer()!.KeyAndIndex;
            if (key.Equals(Id))
                row.Id = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(IsActive))
                row.IsActive = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(Level))
                row.Level = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(Price))
                row.Price = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(MobId))
                row.MobId = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(Sort))
                row.Sort = DeserializationUtils.DeserializeInt(parser);
            else if (key.Equals(Weight))
                row.Weight = DeserializationUtils.DeserializeFloat(parser);
            else if (key.Equals(Speed))
                row.Speed = DeserializationUtils.DeserializeFloat(parser);
            else if (key.Equals(Radius))
                row.Radius = DeserializationUtils.DeserializeFloat(parser);
            else if (key.Equals(TechTitle))
                row.TechTitle = DeserializationUtils.DeserializeString(parser);
            else if (key.Equals(Bundle))
                row.Bundle = DeserializationUtils.DeserializeString(parser);
            else
                DeserializationUtils.Stub(parser);

            return row;
        }

        public Type GetTargetType() => typeof(Row);
    }
}
