/*
 * Times Mixer.Mix on generated noise, first with the mixer full of short looping effects, then
 * with the same voices fading, and last with a single music track that may decode while mixing.
 * Playing builds a fresh mixer for a clip, and the first two timings share one.
 */
namespace Quarn.Benchmarks.Audio;

/// <summary>What the device's thread does for one block of 1,024 frames, which is 21 ms of sound.</summary>
internal static class MixerMeasurement
{
    private const int Blocks = 20000;

    public static int Run(string[] arguments)
    {
        var random = new RandomSource(1);
        // 11 seconds at 32,000 samples a second; the effect uses only the first second at the
        // mixer's own rate.
        float[] noise = [.. Enumerable.Range(0, 11 * 32000).Select(_ => random.Range(-0.5f, 0.5f))];
        var effect = AudioClip.Decode(WavFile.Write(noise.AsSpan(0, Mixer.Rate), Mixer.Rate, channels: 1), "effect")!;
        var music = AudioClip.Decode(WavFile.Write(noise, 32000, channels: 1), "music")!;
        float[] block = new float[1024 * Mixer.Channels];

        var (mixer, voices) = Playing(effect, Mixer.MostVoices);
        Timings.Measure("32 voices", Blocks, () => mixer.Mix(block, mayDecode: false));
        Timings.Measure("32 voices, all fading", Blocks, () =>
        {
            // Flips the goal between 1 and 0.5 before each block, so a fade always has somewhere
            // to go.
            voices.ForEach(static voice => voice.Goal = 1.5f - voice.Goal);
            mixer.Mix(block, mayDecode: false);
        });

        var (alone, _) = Playing(music, 1);
        Timings.Measure("1 track with its decoding, which a device leaves to the background", Blocks, () => alone.Mix(block, mayDecode: true));
        return 0;
    }

    private static (Mixer, List<Voice>) Playing(AudioClip clip, int count)
    {
        var mixer = new Mixer();
        List<Voice> voices = [.. Enumerable.Range(0, count).Select(_ => clip.NewVoice())];
        // Looping keeps the voices sounding through the 40,000 blocks of warm-up and measurement.
        foreach (var voice in voices)
        {
            (voice.Loops, voice.Goal) = (true, 1);
            mixer.TryAdd(voice);
        }

        return (mixer, voices);
    }
}
