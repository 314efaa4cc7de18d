using AnimationsModule;

namespace Quarn.ContentBuilder.Animations;

/// <summary>All clips of one figure.</summary>
internal sealed record AnimationSource
{
    public const string Idle = AnimatorStateTag.IDLE;
    public const string Run = AnimatorStateTag.RUN;
    public const string Hit = "hit";

    /// <summary>The clips, by the names under which the game asks for them.</summary>
    public required Dictionary<string, ClipSource> Clips { get; init; }

    public static string FileOf(string name) => $"animations/{name}.json";
}

/// <summary>One animation clip, as its source file describes it.</summary>
internal sealed record ClipSource
{
    /// <summary>The clip's length in seconds.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>Root motion speed in units a second, for a figure of size 1.</summary>
    public float RootSpeed { get; init; }

    /// <summary>The node movements of the clip. Several moves of the same node add up.</summary>
    public required Move[] Moves { get; init; }

    /// <summary>Animation events by name, each with its time in seconds from the start.</summary>
    public Dictionary<string, float> Events { get; init; } = [];
}

/// <summary>
/// Animation curves for some nodes. Each curve is a list of [seconds, value] keys, interpolated smoothly; 0 is the rest pose.
/// A plate is a child of the one below it, so it also inherits that plate's movement.
/// </summary>
internal sealed record Move
{
    public required string[] Nodes { get; init; }

    /// <summary>Delay in seconds between each node and the one before it.</summary>
    public float Lag { get; init; }

    public float[][] Right { get; init; } = [];

    public float[][] Up { get; init; } = [];

    public float[][] Ahead { get; init; } = [];

    /// <summary>Yaw in degrees, to the right as seen from above.</summary>
    public float[][] Turn { get; init; } = [];

    /// <summary>Forward tilt in degrees.</summary>
    public float[][] Tip { get; init; } = [];

    /// <summary>Horizontal scale: 0.1 makes the node a tenth wider and deeper.</summary>
    public float[][] Wide { get; init; } = [];

    /// <summary>Vertical scale: 0.1 makes the node a tenth higher.</summary>
    public float[][] High { get; init; } = [];

    /// <summary>The curves that this move has, by their names in the file.</summary>
    public IEnumerable<(string Name, float[][] Keys)> Curves() =>
        new[] { ("right", Right), ("up", Up), ("ahead", Ahead), ("turn", Turn), ("tip", Tip), ("wide", Wide), ("high", High) }.Where(curve => curve.Item2.Length > 0);
}
