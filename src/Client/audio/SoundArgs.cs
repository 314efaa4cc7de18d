namespace AudioModule;

/// <summary>A request to play or stop a sound. A caller may keep one and use it again.</summary>
public sealed class SoundArgs(int id)
{
    /// <summary>A row of "sound_groups"; for music and ambient, a row of "music".</summary>
    public int id = id;
    public bool loop;

    /// <summary>What makes the sound. A group may refuse to overlap itself for one source.</summary>
    public object? sourceObject;

    /// <summary>Play on a source of its own in place of the shared one.</summary>
    public bool createSource;

    /// <summary>Destroy the source when it is stopped.</summary>
    public bool destroyOnComplete;

    /// <summary>Seconds of fading out when it is stopped.</summary>
    public float transitionDuration;
}
