namespace Quarn.Engine;

/// <summary>Adds up the voices. <see cref="Mix"/> may run on any thread and allocates nothing; all else belongs to the main thread.</summary>
internal sealed class Mixer
{
    public const int Rate = 48000;
    public const int Channels = 2;
    public const int MostVoices = 32;

    // The main thread holds it only to add or remove one voice.
    private readonly Lock gate = new();

    // The oldest first. Those that were stopped stay until they have died away, and don't count.
    private readonly List<Voice> voices = new(2 * MostVoices);
    private readonly Limiter limiter = new();
    private volatile float peak;

    /// <summary>Records all that is mixed, if set.</summary>
    public SoundRecording? Recording { get; init; }

    /// <summary>The peak level of the latest mix.</summary>
    public float Peak => peak;

    public int VoicesInUse
    {
        get
        {
            int count = 0;
            foreach (var voice in voices)
                count += voice.Source == null ? 0 : 1;
            return count;
        }
    }

    /// <summary>Adds a voice. When all are in use it steals the oldest one that does not loop, and returns false if there is none.</summary>
    public bool TryAdd(Voice voice)
    {
        if (VoicesInUse == MostVoices)
        {
            if (voices.Find(static old => old is { Source: not null, Loops: false }) is not { } oldest)
                return false;
            oldest.Source!.Release(oldest);
        }

        lock (gate)
            voices.Add(voice);
        return true;
    }

    /// <summary>Removes the voices that have ended, and tells their sources.</summary>
    public void RemoveEnded()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            bool hasEnded = voice.HasEnded;
            if (hasEnded || voice.Clip.IsDestroyed)
                voice.Source?.Release(voice);
            if (!hasEnded)
                continue;

            lock (gate)
                voices.RemoveAt(i);
            if (voice.Damage is { } damage)
                EngineConsole.Warn($"The sound '{voice.Clip.Name}' breaks off: {damage}");
        }
    }

    /// <summary>Fills the output with interleaved stereo samples.</summary>
    /// <param name="mayDecode">The caller has time to wait for a decoder.</param>
    public void Mix(Span<float> output, bool mayDecode)
    {
        output.Clear();
        lock (gate)
        {
            foreach (var voice in voices)
                voice.MixInto(output, mayDecode);
            peak = limiter.Apply(output);
            Recording?.Add(output);
        }
    }
}
