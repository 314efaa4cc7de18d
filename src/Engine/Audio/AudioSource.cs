namespace Quarn.Engine;

/// <summary>Plays its clip, and any number of one-shots beside it. Sound is not positional: where the object stands makes no difference.</summary>
public sealed class AudioSource : Component
{
    [Stored] private AudioClip? clip;
    [Stored] private bool loops;
    [Stored] private bool mute;
    [Stored] private bool playsOnAwake;
    [Stored] private float volume = 1;

    private readonly List<Voice> voices = [];
    private Voice? clipVoice;
    private float fade = 1;

    /// <summary>What the next <see cref="Play"/> starts.</summary>
    public AudioClip? Clip { get => clip; set => clip = value; }

    public bool PlaysOnAwake { get => playsOnAwake; set => playsOnAwake = value; }

    /// <summary>Whether the clip loops; a one-shot never does.</summary>
    public bool Loops
    {
        get => loops;
        set
        {
            loops = value;
            clipVoice?.Loops = value;
        }
    }

    /// <summary>A muted source plays on, unheard.</summary>
    public bool Mute
    {
        get => mute;
        set => ChangeLoudness(ref mute, value);
    }

    /// <summary>From 0 to 1. The player's choice, which fades leave alone.</summary>
    public float Volume
    {
        get => volume;
        set => ChangeLoudness(ref volume, Share(value));
    }

    /// <summary>The fade factor, from 0 to 1. The gain is <see cref="Volume"/> times this.</summary>
    public float Fade
    {
        get => fade;
        set => ChangeLoudness(ref fade, Share(value));
    }

    /// <summary>Whether the clip or a one-shot is playing. Becomes false only between two frames, or by <see cref="Stop"/>.</summary>
    public bool IsPlaying => voices.Count > 0;

    private float Gain => mute ? 0 : volume * fade;

    /// <summary>Starts the clip from its beginning, in place of the one that was started before.</summary>
    public void Play()
    {
        if (clipVoice != null)
            Release(clipVoice);
        clipVoice = Begin(clip, loops);
    }

    public void PlayOneShot(AudioClip clip) => Begin(clip, isLoop: false);

    /// <summary>Stops the clip and all one-shots.</summary>
    public void Stop()
    {
        while (voices.Count > 0)
            Release(voices[^1]);
    }

    public Tween FadeTo(float end, float seconds) => Tween.To(this, () => Fade, value => Fade = value, end, seconds);

    /// <summary>Detaches a voice from this source. If it is still playing, it fades out.</summary>
    internal void Release(Voice voice)
    {
        voices.Remove(voice);
        voice.Stop();
        if (voice == clipVoice)
            clipVoice = null;
    }

    internal override void FieldsRead() => volume = Share(volume);

    internal override void Entered()
    {
        if (playsOnAwake)
            Play();
    }

    internal override void Left() => Stop();

    private static float Share(float value) => value > 0 ? Math.Min(value, 1) : 0;

    private Voice? Begin(AudioClip? sound, bool isLoop)
    {
        ThrowIfDestroyed();
        if (!IsRunning || !sound.Exists())
            return null;
        var voice = sound.NewVoice();
        (voice.Source, voice.Loops, voice.Goal) = (this, isLoop, Gain);
        if (!AudioOutput.TryPlay(voice))
            return null;
        voices.Add(voice);
        return voice;
    }

    private void ChangeLoudness<T>(ref T part, T value)
    {
        part = value;
        foreach (var voice in voices)
            voice.Goal = Gain;
    }
}
