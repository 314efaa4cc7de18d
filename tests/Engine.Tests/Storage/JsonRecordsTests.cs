/*
 * Tests JsonRecords, which writes the public fields of plain classes as JSON and reads them back.
 * A Node with fields of many kinds makes the round trip, while hand-written texts show what is
 * ignored, what keeps its value and what throws a JsonException.
 */
using System.Numerics;
using Newtonsoft.Json;

namespace Quarn.Engine.Tests.Storage;

public class JsonRecordsTests
{
    private class Node
    {
        /// <summary>
        /// Initial values differ from the defaults of their types, so a field left alone (id 7) can
        /// be told from one that was cleared (id 0).
        /// </summary>
        public string name = "none";
        public int id = 7;
        public float? weight;
        public Kind kind;
        public Vector3 place;
        public int[] slots = [];
        public List<Node> children = [];
        public Dictionary<string, long> counts = [];
        public object? anything = null;
        [NonSerialized] public int cache = 3;
        public int Computed => 5;
    }

    private enum Kind { Plain, Special }

    [Fact]
    public void ARecordComesBackEqual()
    {
        // Picks values that JSON readers tend to change: a string that looks like a date, a key
        // "$type" that Newtonsoft can take for metadata, and a long too large for a double to hold
        // exactly.
        var node = new Node
        {
            name = "2024-02-29T10:00:00Z",
            weight = 0.1f,
            kind = Kind.Special,
            place = new(1, -2.5f, 3),
            slots = [1, 2],
            children = { new Node { id = 8, cache = 9 } },
            counts = { ["$type"] = 1, ["Ü"] = long.MaxValue },
        };

        string json = JsonRecords.Write(node);
        var read = JsonRecords.Read<Node>(json);

        // Comparing the texts also covers fields not compared below, such as slots.
        Assert.Equal(json, JsonRecords.Write(read));
        Assert.Equal((node.name, node.weight, node.kind, node.place), (read.name, read.weight, read.kind, read.place));
        Assert.Equal((8, 3), (read.children[0].id, read.children[0].cache));
        Assert.Equal(node.counts, read.counts);
        Assert.DoesNotContain("Computed", json);
        Assert.DoesNotContain("cache", json);
    }

    [Fact]
    public void OnlyExactNamesCountAndTheRestKeepsItsValue()
    {
        // "ID" and "Name" differ in case and are skipped, null leaves the int at 7, and the "id"
        // inside "unknown" must not leak out.
        var node = JsonRecords.Read<Node>("""/* first */ { "ID": 1, "Name": "x", "id": null, "unknown": { "id": [2] }, /* here */ "slots": [4] }""");
        Assert.Equal((7, "none"), (node.id, node.name));
        Assert.Equal([4], node.slots);

        JsonRecords.ReadInto("""{ "name": "second" }""", node);
        Assert.Equal("second", node.name);
        Assert.Equal([4], node.slots);
    }

    [Fact]
    public void TypeNamesInTheTextMakeNoObjects()
    {
        var node = JsonRecords.Read<Node>("""{ "anything": { "$type": "System.IO.FileInfo, System.Private.CoreLib", "fileName": "x" } }""");
        Assert.IsNotType<FileInfo>(node.anything);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("{ \"id\": 1")]
    [InlineData("{ \"id\": \"many\" }")]
    [InlineData("{} {}")]
    public void MalformedTextThrows(string json) => Assert.ThrowsAny<JsonException>(() => JsonRecords.Read<Node>(json));

    [Fact]
    public void NestingEndsBeforeTheStackDoes()
    {
        // A stack overflow can't be caught in .NET and would end the test process, so a depth
        // limit has to throw first.
        string json = string.Concat(Enumerable.Repeat("{\"children\":[", 100_000));
        Assert.ThrowsAny<JsonException>(() => JsonRecords.Read<Node>(json));

        var circle = new Node();
        circle.children.Add(circle);
        Assert.ThrowsAny<JsonException>(() => JsonRecords.Write(circle));
    }
}
