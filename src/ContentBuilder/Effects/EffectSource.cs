using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Effects;

/// <summary>The description of a particle effect: small plates that fly and drop.</summary>
internal sealed record EffectSource
{
    /// <summary>The effect's duration in seconds, from the first plate to the last one's end.</summary>
    public required float Time { get; init; }

    public required Burst[] Bursts { get; init; }
}

/// <summary>A group of particles with the same colours, emitter shape and motion.</summary>
internal sealed record Burst
{
    public required string Colours { get; init; }

    public required int Plates { get; init; }

    public required BurstPlace From { get; init; }

    /// <summary>The radius of the emitter's ring or ball; for "below", how wide the plates spread.</summary>
    public float Reach { get; init; }

    /// <summary>Minimum and maximum speed, in units a second.</summary>
    public required float[] Speed { get; init; }

    /// <summary>Minimum and maximum size.</summary>
    public required float[] Size { get; init; }

    /// <summary>Gravity: the downward acceleration.</summary>
    public float Fall { get; init; }
}

[JsonConverter(typeof(JsonStringEnumConverter<BurstPlace>))]
internal enum BurstPlace
{
    [JsonStringEnumMemberName("point")]
    Point,
    [JsonStringEnumMemberName("ring")]
    Ring,
    [JsonStringEnumMemberName("ball")]
    Ball,
    [JsonStringEnumMemberName("below")]
    Below,
}
