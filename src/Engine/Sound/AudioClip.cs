namespace Quarn.Engine;

/// <summary>One sound.</summary>
[Placeholder("sound")]
public sealed class AudioClip : EngineObject
{
    private readonly byte[] file;

    private AudioClip(byte[] file) => this.file = file;

    public override long MemorySize => file.Length;

    /// <summary>Takes WAV, Ogg Vorbis and MP3 files, told apart by their content. None for anything else.</summary>
    public static AudioClip? Decode(byte[] file, string name) => IsSound(file) ? new AudioClip(file) { Name = name } : null;

    private static bool IsSound(ReadOnlySpan<byte> file) =>
        file.StartsWith("RIFF"u8) || file.StartsWith("OggS"u8) || file.StartsWith("ID3"u8) || file is [0xFF, >= 0xE0, ..];
}
