using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>A level's description, as positions: x to the right, z away from the viewer. Objects keep this order in the scene.</summary>
internal sealed record LevelSource
{
    public required Vector2 Base { get; init; }

    /// <summary>Where the pit starts.</summary>
    public required Vector2 Pit { get; init; }

    public required Vector2[] EnemyPoints { get; init; }

    /// <summary>Things are scattered around these points; rows name them by their number.</summary>
    public required Vector2[] ItemAreas { get; init; }

    /// <summary>The buildings by name. The names are keys in the player's save, after the level's own name.</summary>
    public OrderedDictionary<string, BuildingPlace> Buildings { get; init; } = [];

    /// <summary>The plots, by the id of their rows.</summary>
    public OrderedDictionary<string, PlotPlace> Plots { get; init; } = [];

    /// <summary>The positions of the items that are placed by hand and lie there from the beginning.</summary>
    public OrderedDictionary<string, Vector2[]> Items { get; init; } = [];

    /// <summary>Formats a position as the description writes it.</summary>
    public static string Shown(Vector2 place) => $"[{place.X:0.##}, {place.Y:0.##}]";
}

/// <param name="Stands">True if it is already built when the level begins.</param>
[JsonConverter(typeof(Converter))]
internal sealed record BuildingPlace(string Kind, Vector2 Place, bool Stands)
{
    private const int WallPieces = 5;
    private const float PieceDistance = 2.25f;
    private const float WallBend = 0.42f;

    public IEnumerable<SourceRow> Grades(SourceTables tables) =>
        tables.Find("quarn_buildings", Kind) is { } kind ? tables.Rows("quarn_building_grade", "buildings", kind) : [];

    /// <summary>One for each grade; null for a missing one.</summary>
    public IEnumerable<ModelSource?> Models(Sources sources) =>
        Enumerable.Range(1, Grades(sources.Tables).Count()).Select(grade => ModelSource.Find(sources, ModelSource.OfGrade(Kind, grade)));

    /// <summary>That of a piece at its widest grade.</summary>
    public float Radius(Sources sources) => Models(sources).Max(model => model?.Radius) ?? 0;

    /// <summary>True if no grade has a range: a building that never shoots is a wall.</summary>
    public bool IsWall(SourceTables tables) => Grades(tables).All(grade => grade.Float("range") <= 0);

    /// <summary>The offsets of its pieces from its position. A turret is one piece; a wall is an arc of several, the outer ones nearer to the base.</summary>
    public Vector2[] Pieces(SourceTables tables, Vector2 basePlace)
    {
        float back = basePlace.Y <= Place.Y ? -1 : 1;
        return IsWall(tables) ? [.. Enumerable.Range(-WallPieces / 2, WallPieces).Select(i => new Vector2(i * PieceDistance, back * WallBend * i * i))] : [Vector2.Zero];
    }

    private sealed class Converter : JsonConverter<BuildingPlace>
    {
        public override BuildingPlace Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var words = new ListReader(ref reader, "a building is [kind, x, z] or [kind, x, z, \"start\"]");
            var place = new BuildingPlace(words.Text(0), words.Place(1), words.Count > 3);
            if (words.Count > 4 || words.Count == 4 && words.Text(3) != "start")
                throw words.Misfit();
            return place;
        }

        public override void Write(Utf8JsonWriter writer, BuildingPlace value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <param name="After">The plot that has to be paid first.</param>
[JsonConverter(typeof(Converter))]
internal sealed record PlotPlace(string Building, Vector2 Place, string? After)
{
    private sealed class Converter : JsonConverter<PlotPlace>
    {
        public override PlotPlace Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var words = new ListReader(ref reader, "a plot is [building, x, z] or [building, x, z, \"after\", plot]");
            if (words.Count != 3 && (words.Count != 5 || words.Text(3) != "after"))
                throw words.Misfit();
            return new PlotPlace(words.Text(0), words.Place(1), words.Count == 5 ? words.Text(4) : null);
        }

        public override void Write(Utf8JsonWriter writer, PlotPlace value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <summary>The JSON converter for a position written as [x, z].</summary>
internal sealed class PlaceConverter : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var numbers = new ListReader(ref reader, "a place is [x, z]");
        return numbers.Count == 2 ? numbers.Place(0) : throw numbers.Misfit();
    }

    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>Reads a JSON array of strings and numbers by index.</summary>
internal readonly struct ListReader
{
    private readonly JsonElement list;
    private readonly string expected;

    public ListReader(ref Utf8JsonReader reader, string expected)
    {
        list = JsonElement.ParseValue(ref reader);
        this.expected = expected;
        if (list.ValueKind != JsonValueKind.Array)
            throw Misfit();
    }

    public int Count => list.GetArrayLength();

    /// <summary>The entry as a string. Numbers are accepted too, since ids may be written as numbers.</summary>
    public string Text(int i) => i < Count && list[i].ValueKind is JsonValueKind.String or JsonValueKind.Number ? list[i].ToString() : throw Misfit();

    public Vector2 Place(int i) => new(Number(i), Number(i + 1));

    public JsonException Misfit() => new($"Found {list.GetRawText()}, but {expected}.");

    private float Number(int i) => i < Count && list[i].ValueKind == JsonValueKind.Number ? list[i].GetSingle() : throw Misfit();
}
