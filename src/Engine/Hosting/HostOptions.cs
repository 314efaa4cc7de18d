using System.Globalization;
using System.Reflection;

namespace Quarn.Engine;

/// <summary>The settings with which a window host or a headless host starts.</summary>
public sealed record HostOptions
{
    /// <summary>The game's assemblies. Files can name only their component and data asset types, and the engine's.</summary>
    public required IReadOnlyList<Assembly> GameAssemblies { get; init; }

    public string? ContentFolder { get; init; }

    public string? StreamingAssetsFolder { get; init; }

    /// <summary>The folder for saves and settings. Without one, a headless host uses a new temporary folder and deletes it.</summary>
    public string? DataFolder { get; init; }

    public string? FirstScene { get; init; }

    /// <summary>Built-in texts that a test adds or replaces.</summary>
    public IReadOnlyDictionary<string, string>? Texts { get; init; }

    public IReadOnlyDictionary<int, string>? Layers { get; init; }

    public int? Seed { get; init; }

    /// <summary>The device's clock at the start of a headless run.</summary>
    public DateTime? StartTime { get; init; }

    /// <summary>The device's language and number format in a headless run; American English without one.</summary>
    public CultureInfo? DeviceCulture { get; init; }

    public int Width { get; init; } = 720;

    public int Height { get; init; } = 1280;

    /// <summary>The window's size on a screen that is wider than high, in place of <see cref="Width"/> and <see cref="Height"/>.</summary>
    public (int Width, int Height)? WideSize { get; init; }

    /// <summary>The player cannot make the window smaller than this.</summary>
    public (int Width, int Height) MinimumSize { get; init; }

    /// <summary>The path of the built-in texture that is the window's icon.</summary>
    public string? Icon { get; init; }

    /// <summary>The window's clear colour while no camera exists.</summary>
    public Color Background { get; init; }

    /// <summary>Whether screenshots can be saved: a headless host then draws, and a window keeps a copy of its last frame.</summary>
    public bool Draw { get; init; }

    /// <summary>A WAV file into which the host records the audio output. It is complete when the game has ended.</summary>
    public string? SoundFile { get; init; }
}
