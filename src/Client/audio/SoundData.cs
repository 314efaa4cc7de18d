using ObrelEngine.Infrastructure.FileSystem;

namespace AudioModule;

/// <summary>A sound and the file that it comes from.</summary>
public sealed class SoundData(int id, FileHolder? file_)
{
    public ContentLink<SoundEntry> EntryId { get; } = id;

    /// <summary>None until the bundle has loaded, and for good if that fails.</summary>
    public AudioClip? Clip => file_?.audioClip.OrNone();
}
