using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Effects;

/// <summary>Small plates that fly and drop.</summary>
internal sealed record EffectSource
{
    /// <summary>Seconds from the first plate to the last one's end.</summary>
    public required float Time { get; init; }

    public required Burst[] Bursts { get; init; }
}

internal sealed record Burst
{
    public required string Colours { get; init; }

    public required int Plates { get; init; }

    public required BurstPlace From { get; init; }

    /// <summary>Radius of the ring or ball; from below, how wide the plates spread.</summary>
    public float Reach { get; init; }

    /// <summary>From and to, in units a second.</summary>
    public required float[] Speed { get; init; }

    /// <summary>From and to.</summary>
    public required float[] Size { get; init; }

    /// <summary>How fast falling becomes faster.</summary>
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
