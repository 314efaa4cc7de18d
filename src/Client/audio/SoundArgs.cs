namespace AudioModule;

/// <summary>A request to play or stop a sound. A caller may keep one and use it again.</summary>
public sealed class SoundArgs(int id)
{
    /// <summary>The id of a "sound_groups" row; for music and ambient, of a "music" row.</summary>
    public int id = id;
    public bool loop;

    /// <summary>The object that emits the sound. A group can be set not to overlap itself for the same emitter.</summary>
    public object? sourceObject;

    /// <summary>Play on a source of its own in place of the shared one.</summary>
    public bool createSource;

    /// <summary>Destroy the source when it is stopped.</summary>
    public bool destroyOnComplete;

    /// <summary>The fade-out time in seconds when the sound is stopped.</summary>
    public float transitionDuration;
}
