/*
 * Checks AmfWriter and AmfReader, which work on plain objects instead of Node trees, by comparing
 * bytes, reading back what was written and feeding hand-made bytes. Both take an AmfRegistry,
 * which must know a class before its objects can be read. The nested Level and Settings classes
 * serve as registered types, one without and one with free properties.
 */
using System.Xml;
using Vantel.Amf;

namespace Quarn.Client.Tests.Serialization;

public class ObjectGraphTests
{
    /// <summary>
    /// Integers take 7 bits a byte, with the high bit meaning that more follow: 128 is 81 00.
    /// Negative ones are 29-bit two's complement, so -1 fills four bytes with ones. A text starts
    /// with its byte count times two plus one: six bytes give 0D.
    /// </summary>
    [Theory]
    [InlineData(null, "01")]
    [InlineData(true, "03")]
    [InlineData(127, "04 7F")]
    [InlineData(128, "04 81 00")]
    [InlineData(-1, "04 FF FF FF FF")]
    [InlineData(268435455, "04 BF FF FF FF")]
    [InlineData(-268435456, "04 C0 80 80 00")]
    [InlineData(2.5, "05 40 04 00 00 00 00 00 00")]
    [InlineData("", "06 01")]
    [InlineData("é😀", "06 0D C3 A9 F0 9F 98 80")]
    public void ValuesHaveOneForm(object? value, string hex)
    {
        Assert.Equal(hex, Documents.ToHex(AmfWriter.Write(new AmfRegistry(), value)));
        Assert.Equal(value, AmfReader.Read(new AmfRegistry(), Documents.FromHex(hex)));
    }

    /// <summary>
    /// 29 signed bits end at 268435455, so an int beyond that goes out as a real and comes back as
    /// a double.
    /// </summary>
    [Theory]
    [InlineData(268435456)]
    [InlineData(int.MinValue)]
    public void LargeIntegersAreWrittenAsReals(int value) =>
        Assert.Equal((double)value, AmfReader.Read(new AmfRegistry(), AmfWriter.Write(new AmfRegistry(), value)));

    [Fact]
    public void AGraphKeepsItsSharedAndCircularParts()
    {
        var local = new DateTime(2026, 1, 31, 12, 0, 0, DateTimeKind.Local);
        var shared = new AmfObject { Properties = { ["a"] = 1, ["text"] = "ab" } };
        var graph = new AmfArray(["ab", "ab", shared, shared, local, local.ToUniversalTime(), new byte[] { 1, 2 }, new AmfObject()]);
        // Makes the graph contain itself, so the reader must have registered the array before it
        // reads the array's content.
        graph["self"] = graph;

        var read = Assert.IsType<AmfArray>(AmfReader.Read(new AmfRegistry(), AmfWriter.Write(new AmfRegistry(), graph)));

        Assert.Same(read, read["self"]);
        Assert.Same(read[2], read[3]);
        Assert.Equal(shared.Properties, ((AmfObject)read[2]!).Properties);
        Assert.Equal(["ab", "ab"], read.DenseElements.Take(2));
        // Both dates name the same moment, one given as local time and one as UTC; they come back
        // with the UTC clock time.
        Assert.Equal([local.ToUniversalTime(), local.ToUniversalTime(), new byte[] { 1, 2 }], read.DenseElements.Skip(4).Take(3));
        // "self" is a named entry and stays out of the dense part, which keeps the eight listed
        // items.
        Assert.Equal(8, read.DenseElements.Count);
    }

    [Fact]
    public void ALanguageFileIsAlsoATree()
    {
        // The keys start at 1, so with no element 0 they stay names and the tree becomes a JSON
        // object, not a list.
        var names = new AmfArray { ["1"] = "Höhle", ["2"] = "Start" };
        var file = new AmfArray { ["lang_texts"] = new AmfArray { ["UI_Start"] = "Start" }, ["levels"] = new AmfArray { ["title"] = names } };
        Assert.Equal(
            """{"lang_texts":{"UI_Start":"Start"},"levels":{"title":{"1":"Höhle","2":"Start"}}}""",
            Documents.WriteJson(Documents.ReadAmf(AmfWriter.Write(new AmfRegistry(), file))));
    }

    [Fact]
    public void RegisteredClassesComeBackAsThemselves()
    {
        var registry = new AmfRegistry();
        registry.RegisterClassAlias(typeof(Level));
        registry.RegisterClassAlias(typeof(Settings));
        // The large Id exceeds the 29-bit integers and travels as a real, so the reader has to
        // turn it back into an int for the property.
        var level = new Level { Id = 500_000_000, Next = new Level { Id = 2 }, Settings = new Settings { Name = "x", Properties = { ["free"] = 1.5 } } };

        var bytes = AmfWriter.Write(registry, level);
        var read = Assert.IsType<Level>(AmfReader.Read(registry, bytes));

        Assert.Equal((500_000_000, 2, "x", 1.5), (read.Id, read.Next!.Id, read.Settings!.Name, read.Settings.Properties["free"]));
        // Without the registration the alias in the bytes cannot be resolved, and the message
        // names it. The writer refuses a long, and string, which carries no AmfClass attribute,
        // cannot be registered.
        Assert.Contains("\"level\"", Assert.Throws<AmfException>(() => AmfReader.Read(new AmfRegistry(), bytes)).Message);
        Assert.Contains("\"Int64\"", Assert.Throws<AmfException>(() => AmfWriter.Write(registry, 1L)).Message);
        Assert.Throws<ArgumentException>(() => registry.RegisterClassAlias(typeof(string)));
    }

    /// <summary>
    /// The byte after 0A describes the class: 13 announces one fixed member, 03 none, and 0B none
    /// but free properties. Level has fixed members and no AmfObject base, so each of the three
    /// fails differently.
    /// </summary>
    [Theory]
    [InlineData("0A 13 0B 6C 65 76 65 6C 03 61 04 01", "unexpected property (\"a\")")]
    [InlineData("0A 03 0B 6C 65 76 65 6C", "missing an expected property (\"id\")")]
    [InlineData("0A 0B 0B 6C 65 76 65 6C 01", "does not support dynamic properties")]
    public void AnObjectMustFitItsClass(string hex, string message)
    {
        var registry = new AmfRegistry();
        registry.RegisterClassAlias(typeof(Level));
        Assert.Contains(message, Assert.Throws<AmfException>(() => AmfReader.Read(registry, Documents.FromHex(hex))).Message);
    }

    [Theory]
    [InlineData("<a><b/></a>", true)]
    [InlineData("<!DOCTYPE a [<!ENTITY b \"c\">]><a>&b;</a>", false)]
    public void XmlMayNotBringEntities(string xml, bool accepted)
    {
        // The length fits in one byte only while the text has at most 63 characters, since 64 * 2
        // + 1 would set the continuation bit.
        byte[] document = [AmfMarker.Xml, (byte)(xml.Length * 2 + 1), .. System.Text.Encoding.ASCII.GetBytes(xml)];
        if (accepted)
            Assert.Equal("a", Assert.IsType<XmlDocument>(AmfReader.Read(new AmfRegistry(), document)).DocumentElement!.Name);
        else
            Assert.Throws<XmlException>(() => AmfReader.Read(new AmfRegistry(), document));
    }

    [Fact]
    public void AnArrayIsAListAndADictionary()
    {
        // Keys 0 and 1 follow each other and form the dense part; 5 leaves a gap and is kept
        // outside it. The text key "1" reaches the same slot as the number 1, so "d" replaces "b".
        var array = new AmfArray { [0] = "a", [1] = "b", [5] = "c" };
        array["1"] = "d";
        array["name"] = "e";
        Assert.Equal(["a", "d"], array.DenseElements);
        Assert.Equal(("d", "c", "e"), (array["1"], array[5], array["name"]));
        Assert.Throws<KeyNotFoundException>(() => array[2]);
    }

    [AmfClass("level")]
    private sealed class Level
    {
        [AmfProperty(SerializedName = "id")]
        public int Id { get; set; }

        [AmfProperty]
        public Level? Next { get; set; }

        [AmfProperty]
        public Settings? Settings { get; set; }
    }

    [AmfClass("settings")]
    private sealed class Settings : AmfObject
    {
        [AmfProperty]
        public string? Name { get; set; }
    }
}
