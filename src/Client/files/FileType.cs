namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The type that a file is loaded as. One value for each request; <see cref="IsBundle"/> is a mask.</summary>
[Flags]
public enum FileType
{
    Bytes = 1,
    Texture = 2,
    UncompressedBundle = 8,
    Text = 32,
    Audio = 128,

    /// <summary>A bundle of which only the first audio clip is used.</summary>
    AudioBundle = 256,
    IsBundle = UncompressedBundle | AudioBundle,
}
