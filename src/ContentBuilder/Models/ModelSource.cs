using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Models;

/// <summary>The description of a model: piles of flat plates.</summary>
internal sealed record ModelSource
{
    /// <summary>The name of its colours: moss, ember, own, cobalt, enemy or acid.</summary>
    public required string Colours { get; init; }

    public required Pile[] Piles { get; init; }

    /// <summary>The width of the foot: the dark circle under every model that can fall.</summary>
    public float Foot { get; init; }

    /// <summary>True if it has a stalk that goes deep into the ground, and never falls.</summary>
    public bool Root { get; init; }

    /// <summary>True if each plate becomes a node of its own, with the next plate as its child, so that the figure can bend.</summary>
    public bool Rig { get; init; }

    /// <summary>For the first grade of a building: it is a lightning tower, which strikes a chain of enemies and needs no head.</summary>
    public bool Lightning { get; init; }

    /// <summary>Named attachment points: x to the right, y up, z ahead.</summary>
    public Dictionary<string, float[]> Anchors { get; init; } = [];

    /// <summary>The radius of the circle around its fixed plates. A turret's head may overhang it: nobody walks up there.</summary>
    public float Radius => Plate.Of(this).Max(plate => plate.Node == null ? plate.Reach : 0);

    public static string FileOf(string name) => $"models/{name}.json";

    /// <summary>The model of a building's first grade has the building's name, later ones add their number.</summary>
    public static string OfGrade(string building, int grade) => grade == 1 ? building : $"{building}_{grade}";

    public static bool IsLightningTower(Sources sources, string building) => Find(sources, building) is { Lightning: true };

    /// <summary>The model of this name. Null if it is invalid, or if it is missing, which the caller has to report.</summary>
    public static ModelSource? Find(Sources sources, string name) =>
        sources.Find(FileOf(name)) == null ? null : sources.Read<ModelSource>(FileOf(name), ModelRules.CanBeBuilt);

    public int CountTriangles()
    {
        var mesh = new PlateMesh();
        foreach (var plate in Plate.Of(this))
            plate.AddTo(mesh, Vector3.Zero);
        return mesh.ToMesh("Plates").Triangles.Length / 3;
    }
}

/// <summary>Plates on top of each other. A pile stands on the one before it.</summary>
internal sealed record Pile
{
    /// <summary>"disc", "polygon 6", "lobes 3", "star 12", "arrow" or "box 0.7 0.4".</summary>
    public required string Shape { get; init; }

    /// <summary>The plates' radii, from the bottom up. For a box, factors of its sides.</summary>
    public required float[] Radii { get; init; }

    /// <summary>The thickness: one number for all plates, or one for each.</summary>
    [JsonConverter(typeof(OneOrMany))]
    public required float[] Thick { get; init; }

    /// <summary>The name of the node, if the pile is a part that moves by itself.</summary>
    public string? Node { get; init; }

    public string? Colours { get; init; }

    /// <summary>The rotation in degrees from one plate to the next.</summary>
    public float Twist { get; init; }

    /// <summary>How far each plate lies to the right.</summary>
    public float[] Shift { get; init; } = [];

    /// <summary>The radius of a hole that makes the last plate a ring.</summary>
    public float Hole { get; init; }

    /// <summary>Where the pile begins; without it, on top of the last one.</summary>
    public float[]? At { get; init; }

    public float ThicknessOf(int plate) => Thick[Math.Min(plate, Thick.Length - 1)];

    public float ShiftOf(int plate) => plate < Shift.Length ? Shift[plate] : 0;

    public Vector3? Start => At is [var x, var y, var z] ? new Vector3(x, y, z) : null;

    private sealed class OneOrMany : JsonConverter<float[]>
    {
        public override float[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number ? [reader.GetSingle()] : JsonSerializer.Deserialize<float[]>(ref reader, options)!;

        public override void Write(Utf8JsonWriter writer, float[] value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value, options);
    }
}
