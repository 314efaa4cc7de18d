namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>What a file becomes. One value for each request; <see cref="IsBundle"/> is a mask.</summary>
[Flags]
public enum FileType
{
    Bytes = 1,
    Texture = 2,
    UncompressedBundle = 8,
    Text = 32,
    Audio = 128,

    /// <summary>A bundle of which the first sound counts.</summary>
    AudioBundle = 256,
    IsBundle = UncompressedBundle | AudioBundle,
}
