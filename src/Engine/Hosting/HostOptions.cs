using System.Reflection;

namespace Quarn.Engine;

public sealed record HostOptions
{
    /// <summary>Their component and data asset types are the only ones, beside the engine's, that files can name.</summary>
    public required IReadOnlyList<Assembly> GameAssemblies { get; init; }

    public string? ContentFolder { get; init; }

    public string? StreamingAssetsFolder { get; init; }

    /// <summary>Without one, a headless host uses a new temporary folder and deletes it.</summary>
    public string? DataFolder { get; init; }

    public string? FirstScene { get; init; }

    /// <summary>Built-in texts that a test adds or replaces.</summary>
    public IReadOnlyDictionary<string, string>? Texts { get; init; }

    public IReadOnlyDictionary<int, string>? Layers { get; init; }

    public int? Seed { get; init; }

    /// <summary>The device's clock at the start of a headless run.</summary>
    public DateTime? StartTime { get; init; }

    public int Width { get; init; } = 720;

    public int Height { get; init; } = 1280;

    /// <summary>Of the window while no camera exists.</summary>
    public Color Background { get; init; }

    /// <summary>Whether a headless host also makes a picture.</summary>
    public bool Draw { get; init; }

    /// <summary>The host writes into it what is heard, as WAV. It is complete when the game has ended.</summary>
    public string? SoundFile { get; init; }
}
