namespace Quarn.Engine;

/// <summary>
/// The audio output: the mixer and its device. While no device requests samples, each frame mixes its own duration, so that sounds still end on time.
/// </summary>
public static class AudioOutput
{
    public const int MostVoices = Mixer.MostVoices;

    private const int BlockFrames = 4096;

    private static readonly float[] Block = new float[BlockFrames * Mixer.Channels];
    private static Mixer? mixer;
    private static AudioDevice? device;
    private static double framesOwed;
    private static bool isResting;

    /// <summary>The peak level of the last few milliseconds, from 0 to 1.</summary>
    public static float Level => mixer?.Peak ?? 0;

    public static int VoicesInUse => mixer?.VoicesInUse ?? 0;

    /// <param name="soundFile">A WAV file to record the output into, or null.</param>
    internal static void Start(string? soundFile) => mixer = new Mixer { Recording = soundFile == null ? null : SoundRecording.TryBegin(soundFile) };

    internal static void OpenDevice() => device = AudioDevice.TryOpen(mixer!);

    internal static void NoteRemoved() => device?.NoteRemoved();

    internal static bool TryPlay(Voice voice)
    {
        if (mixer == null || !mixer.TryAdd(voice))
            return false;
        if (device != null)
            voice.Prepare();
        return true;
    }

    /// <summary>Closes the device while the game is minimised, and then opens the default one: a paused device still keeps the sound card awake.</summary>
    internal static void Rest(bool rests)
    {
        if (isResting == rests)
            return;
        isResting = rests;
        device?.Dispose();
        device = rests ? null : AudioDevice.TryOpen(mixer!);
    }

    internal static void EndFrame()
    {
        if (mixer == null)
            return;
        if (device?.IsAsking(Time.UnscaledDeltaTime) != true)
            MixUnheard(mixer, Time.UnscaledDeltaTime);
        mixer.Recording?.Flush();
        mixer.RemoveEnded();
    }

    /// <summary>Closes the device and the recording. Called before the host destroys its objects: the device's thread must be gone by then.</summary>
    [ResetsStatics]
    internal static void Close()
    {
        device?.Dispose();
        mixer?.Recording?.Dispose();
        (mixer, device, framesOwed, isResting) = (null, null, 0, false);
    }

    private static void MixUnheard(Mixer mixer, double seconds)
    {
        for (framesOwed += seconds * Mixer.Rate; framesOwed >= 0.5;)
        {
            int frames = (int)Math.Min(framesOwed + 0.5, BlockFrames);
            mixer.Mix(Block.AsSpan(0, frames * Mixer.Channels), mayDecode: true);
            mixer.Recording?.Flush();
            framesOwed -= frames;
        }
    }
}
