using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>The description of a sound: an effect of a few strokes, or a piece of music. The build normalizes its overall loudness.</summary>
internal sealed record SoundSource
{
    public Stroke[]? Strokes { get; init; }

    public Piece? Music { get; init; }
}

/// <summary>The synthesis settings of a struck instrument.</summary>
internal record Instrument
{
    public required Body Body { get; init; }

    /// <summary>The decay time: seconds in which it fades to about a third.</summary>
    public required float Decay { get; init; }

    /// <summary>The volume, relative to the other strokes of this sound.</summary>
    public float Level { get; init; } = 1;

    /// <summary>The mallet's hardness, from 0 to 1: a hard one brings out the upper partials.</summary>
    public float Hardness { get; init; } = 0.5f;

    /// <summary>The amount of noise in the attack. From about 1 on it sounds like a crack.</summary>
    public float Noise { get; init; } = 0.25f;

    /// <summary>The pitch drop: it begins this many semitones above its pitch and sinks.</summary>
    public float Fall { get; init; }

    /// <summary>Seconds in which the pitch sinks by about two thirds of the drop.</summary>
    public float Glide { get; init; } = 0.03f;
}

/// <summary>A single hit in a sound effect.</summary>
internal sealed record Stroke : Instrument
{
    /// <summary>Seconds from the sound's start.</summary>
    public float At { get; init; }

    /// <summary>A note, such as "D5" or "Bb3".</summary>
    public required string Pitch { get; init; }
}

/// <summary>A looping piece of music, in bars of four beats.</summary>
internal sealed record Piece
{
    public const int BeatsInBar = 4;

    /// <summary>Beats a minute.</summary>
    public required float Tempo { get; init; }

    public required int Bars { get; init; }

    public required Track[] Tracks { get; init; }
}

/// <summary>One instrument's part in a piece of music.</summary>
internal sealed record Track : Instrument
{
    /// <summary>
    /// Bars, separated by "|" and by the ends of the lines, and repeated if they are fewer than those of the piece. The words of a bar
    /// share its time evenly: "." is a rest, "D5" a note, "D5!" a strong and "D5?" a weak one, "A4+D5" two at once.
    /// </summary>
    public required string[] Notes { get; init; }

    /// <summary>The echo delay in beats: each note repeats twice, weaker each time. 0 for no echo.</summary>
    public float Echo { get; init; }
}

/// <summary>The resonating body of an instrument, which decides its partials.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<Body>))]
internal enum Body
{
    /// <summary>A plate whose upper partials die at once.</summary>
    [JsonStringEnumMemberName("wood")]
    Wood,

    /// <summary>A plate whose upper partials ring on.</summary>
    [JsonStringEnumMemberName("stone")]
    Stone,
    [JsonStringEnumMemberName("hollow")]
    Hollow,
}
