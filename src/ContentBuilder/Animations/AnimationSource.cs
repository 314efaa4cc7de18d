using AnimationsModule;

namespace Quarn.ContentBuilder.Animations;

/// <summary>All clips of one figure.</summary>
internal sealed record AnimationSource
{
    public const string Idle = AnimatorStateTag.IDLE;
    public const string Run = AnimatorStateTag.RUN;
    public const string Hit = "hit";

    /// <summary>By the names under which the game asks for them.</summary>
    public required Dictionary<string, ClipSource> Clips { get; init; }

    public static string FileOf(string name) => $"animations/{name}.json";
}

internal sealed record ClipSource
{
    /// <summary>Seconds.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>Units a second by which a figure of size 1 gets ahead.</summary>
    public float RootSpeed { get; init; }

    /// <summary>Where several name the same node, they add up.</summary>
    public required Move[] Moves { get; init; }

    /// <summary>Seconds from the start, by name.</summary>
    public Dictionary<string, float> Events { get; init; } = [];
}

/// <summary>
/// What some nodes do. Each curve is a list of [seconds, value] and runs softly through these; 0 is the node at rest.
/// A plate stands on the one below it, so it also does all that this one does.
/// </summary>
internal sealed record Move
{
    public required string[] Nodes { get; init; }

    /// <summary>Seconds by which each node follows the one before it.</summary>
    public float Lag { get; init; }

    public float[][] Right { get; init; } = [];

    public float[][] Up { get; init; } = [];

    public float[][] Ahead { get; init; } = [];

    /// <summary>Degrees to the right, as seen from above.</summary>
    public float[][] Turn { get; init; } = [];

    /// <summary>Degrees forward.</summary>
    public float[][] Tip { get; init; } = [];

    /// <summary>0.1 makes it a tenth wider and deeper.</summary>
    public float[][] Wide { get; init; } = [];

    /// <summary>0.1 makes it a tenth higher.</summary>
    public float[][] High { get; init; } = [];

    /// <summary>Those that it has, by their names in the file.</summary>
    public IEnumerable<(string Name, float[][] Keys)> Curves() =>
        new[] { ("right", Right), ("up", Up), ("ahead", Ahead), ("turn", Turn), ("tip", Tip), ("wide", Wide), ("high", High) }.Where(curve => curve.Item2.Length > 0);
}
