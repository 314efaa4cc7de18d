/*
 * Builds 16-bit PCM WAV data in memory. Write puts a whole file together from Header and Encode,
 * while SoundRecording calls these two itself, encoding piece by piece and writing the header
 * last. The sample count given to Header covers all channels together, not frames.
 */
using System.Buffers.Binary;

namespace Quarn.Engine;

/// <summary>Writes WAV files of 16 bits.</summary>
public static class WavFile
{
    public const string Extension = ".wav";
    public const int HeaderBytes = 44;

    /// <summary>
    /// Keeps the size of the whole file within an int.
    /// </summary>
    internal const int MostSamples = (int.MaxValue - HeaderBytes) / sizeof(short);

    /// <param name="samples">Interleaved, from -1 to 1.</param>
    public static byte[] Write(ReadOnlySpan<float> samples, int rate, int channels)
    {
        byte[] file = new byte[HeaderBytes + samples.Length * sizeof(short)];
        Header(samples.Length, rate, channels).CopyTo(file, 0);
        Encode(samples, file.AsSpan(HeaderBytes));
        return file;
    }

    internal static byte[] Header(int samples, int rate, int channels)
    {
        byte[] header = new byte[HeaderBytes];
        using var writer = new BinaryWriter(new MemoryStream(header));
        writer.Write("RIFF"u8);
        // The RIFF size leaves out the first 8 bytes: 100 samples give 36 + 200 = 236.
        writer.Write(HeaderBytes - 8 + samples * sizeof(short));
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write(WavDecoder.WholeNumbers);
        writer.Write((short)channels);
        writer.Write(rate);
        writer.Write(rate * channels * sizeof(short));
        writer.Write((short)(channels * sizeof(short)));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples * sizeof(short));
        return header;
    }

    internal static void Encode(ReadOnlySpan<float> samples, Span<byte> bytes)
    {
        // A sample of 1 would become 32768, too much for a short, and is clamped to 32767; -1 fits
        // as -32768.
        for (int i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(bytes[(i * sizeof(short))..], (short)Math.Clamp(MathF.Round(samples[i] * 32768), short.MinValue, short.MaxValue));
    }
}
