using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>An effect, which is a few strokes, or a piece of music. How loud it is in all is not its own choice.</summary>
internal sealed record SoundSource
{
    public Stroke[]? Strokes { get; init; }

    public Piece? Music { get; init; }
}

/// <summary>Something that can be struck.</summary>
internal record Instrument
{
    public required Body Body { get; init; }

    /// <summary>Seconds in which it fades to about a third.</summary>
    public required float Decay { get; init; }

    /// <summary>Compared with the other strokes of this sound.</summary>
    public float Level { get; init; } = 1;

    /// <summary>Of the mallet, from 0 to 1: a hard one brings out the upper partials.</summary>
    public float Hardness { get; init; } = 0.5f;

    /// <summary>The breath at the start. From about 1 on it is a crack.</summary>
    public float Noise { get; init; } = 0.25f;

    /// <summary>It begins so many semitones above its pitch and sinks.</summary>
    public float Fall { get; init; }

    /// <summary>Seconds in which it sinks by about two thirds of the way.</summary>
    public float Glide { get; init; } = 0.03f;
}

internal sealed record Stroke : Instrument
{
    /// <summary>Seconds from the sound's start.</summary>
    public float At { get; init; }

    /// <summary>A note, such as "D5" or "Bb3".</summary>
    public required string Pitch { get; init; }
}

/// <summary>Bars of four beats, which loop.</summary>
internal sealed record Piece
{
    public const int BeatsInBar = 4;

    /// <summary>Beats a minute.</summary>
    public required float Tempo { get; init; }

    public required int Bars { get; init; }

    public required Track[] Tracks { get; init; }
}

internal sealed record Track : Instrument
{
    /// <summary>
    /// Bars, parted by "|" and by the ends of the lines, and repeated if they are fewer than those of the piece. The words of a bar
    /// share its time evenly: "." is a rest, "D5" a note, "D5!" a strong and "D5?" a weak one, "A4+D5" two at once.
    /// </summary>
    public required string[] Notes { get; init; }

    /// <summary>Each note comes again after so many beats, twice, and weaker each time. 0 for never.</summary>
    public float Echo { get; init; }
}

[JsonConverter(typeof(JsonStringEnumConverter<Body>))]
internal enum Body
{
    /// <summary>A plate whose upper partials die at once.</summary>
    [JsonStringEnumMemberName("wood")]
    Wood,

    /// <summary>A plate in which they ring on.</summary>
    [JsonStringEnumMemberName("stone")]
    Stone,
    [JsonStringEnumMemberName("hollow")]
    Hollow,
}
