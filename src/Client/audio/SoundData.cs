using ObrelEngine.Infrastructure.FileSystem;

namespace AudioModule;

/// <summary>A sound and the file that it comes from.</summary>
public sealed class SoundData(int id, FileHolder? file_)
{
    public ContentLink<SoundEntry> EntryId { get; } = id;

    /// <summary>The clip. Null until the bundle has loaded, and permanently if loading fails.</summary>
    public AudioClip? Clip => file_?.audioClip.OrNone();
}
