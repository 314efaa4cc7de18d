/*
 * Runs a host that writes its sound to a temporary file, and turns that file into samples that
 * audio tests can measure. A test makes clips and sources with the static helpers, steps Host, and
 * calls Heard last, because that quits the game before reading the file.
 */
using System.Runtime.InteropServices;

namespace Quarn.Engine.Tests.Audio;

/// <summary>A host that records what is heard.</summary>
internal sealed class Listener : IDisposable
{
    public const int Rate = 48000;

    private readonly string file = Path.GetTempFileName();

    public Listener() => Host = new HeadlessHost(new HostOptions { GameAssemblies = [], SoundFile = file });

    public HeadlessHost Host { get; }

    /// <summary>
    /// Takes in errors and exceptions as well as warnings; only plain log lines are left out.
    /// </summary>
    public static string[] Warnings => [.. EngineConsole.RecentLines().Where(line => line.Kind != LogKind.Log).Select(line => line.Text)];

    public static AudioSource NewSource(AudioClip? clip = null, bool loops = false)
    {
        var source = new SceneObject("Source").AddComponent<AudioSource>();
        (source.Clip, source.Loops) = (clip, loops);
        return source;
    }

    /// <param name="wave">The sample at so many seconds.</param>
    public static AudioClip Clip(double seconds, Func<double, double> wave, int rate = Rate) =>
        AudioClip.Decode(WavFile.Write([.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => (float)wave((double)i / rate))], rate, channels: 1), "made")!;

    /// <summary>A click is a step that the sound itself doesn't have.</summary>
    public static float GreatestStep(float[] samples) => samples.Zip(samples.Skip(1), (a, b) => Math.Abs(b - a)).Max();

    /// <summary>Ends the game.</summary>
    public (float[] Left, float[] Right) Heard()
    {
        // Quitting comes first, so that the recording is complete when it is read.
        Host.Quit();
        byte[] content = File.ReadAllBytes(file);
        // The header's last four bytes give the length of the sound data, which must match what
        // really follows.
        Assert.Equal(content.Length - WavFile.HeaderBytes, BitConverter.ToInt32(content, WavFile.HeaderBytes - sizeof(int)));
        short[][] frames = [.. MemoryMarshal.Cast<byte, short>(content.AsSpan(WavFile.HeaderBytes)).ToArray().Chunk(2)];
        // Samples are interleaved 16-bit pairs, left before right. Dividing by 32768 brings them
        // to the range from -1 to just below 1, so 8192 becomes exactly 0.25.
        return (Array.ConvertAll(frames, frame => frame[0] / 32768f), Array.ConvertAll(frames, frame => frame[1] / 32768f));
    }

    public void Dispose()
    {
        Host.Dispose();
        File.Delete(file);
    }
}
