/*
 * Passes the mixed samples through a ring into a growing WAV file. Add fills the ring during
 * Mixer.Mix, and Flush encodes what is waiting and writes it, so the mixer never waits for the
 * disk. The header's place is skipped at the start and filled by Dispose, because the number of
 * samples is known only then. After an IOException in Write, nothing more is written.
 */
namespace Quarn.Engine;

/// <summary>Records the audio output into a WAV file. The mixer only queues samples; the main thread writes them to disk.</summary>
internal sealed class SoundRecording : IDisposable
{
    private const int LongestFrameSeconds = 10;

    private readonly SampleRing waiting = new(LongestFrameSeconds * Mixer.Rate * Mixer.Channels);
    private readonly byte[] bytes = new byte[1 << 14];
    private readonly FileStream file;
    private int samplesWritten;
    private bool isBroken;

    private SoundRecording(string path)
    {
        file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0) { Position = WavFile.HeaderBytes };
    }

    /// <summary>Starts a recording. If the file cannot be created, it logs an error and returns null.</summary>
    public static SoundRecording? TryBegin(string path)
    {
        try
        {
            return new SoundRecording(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Report(path, failure);
            return null;
        }
    }

    /// <summary>Queues samples. Those that don't fit into the buffer are dropped.</summary>
    public void Add(ReadOnlySpan<float> samples)
    {
        // Free stops at the array's end, so a block that wraps around takes two passes.
        while (!samples.IsEmpty && waiting.Free is { IsEmpty: false } free)
        {
            int count = Math.Min(samples.Length, free.Length);
            samples[..count].CopyTo(free);
            waiting.Wrote(count);
            samples = samples[count..];
        }
    }

    public void Flush()
    {
        // Each pass writes at most 8192 samples, so stopping 16384 short of the limit keeps the
        // sizes in the header from overflowing.
        while (!isBroken && samplesWritten < WavFile.MostSamples - bytes.Length && waiting.Filled is { IsEmpty: false } filled)
        {
            int count = Math.Min(filled.Length, bytes.Length / sizeof(short));
            WavFile.Encode(filled[..count], bytes);
            Write(bytes.AsSpan(0, count * sizeof(short)));
            // Gives the space back only after the samples were encoded, as the mixer may overwrite
            // it at once.
            waiting.Took(count);
            samplesWritten += count;
        }
    }

    public void Dispose()
    {
        // The header needs the final count, so the queue is emptied first.
        Flush();
        file.Position = 0;
        if (!isBroken)
            Write(WavFile.Header(samplesWritten, Mixer.Rate, Mixer.Channels));
        file.Dispose();
    }

    private static void Report(string path, Exception failure) => EngineConsole.Error($"The sound cannot be saved in '{path}': {failure.Message}");

    private void Write(ReadOnlySpan<byte> content)
    {
        try
        {
            file.Write(content);
        }
        catch (IOException failure)
        {
            isBroken = true;
            Report(file.Name, failure);
        }
    }
}
