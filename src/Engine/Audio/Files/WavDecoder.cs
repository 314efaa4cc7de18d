/*
 * Finds the format and data chunks of a WAV file held in memory and turns the data into floats.
 * The constructor checks the format and keeps a view of the data without copying it. Each Read
 * converts samples from the front of that view and then shortens it, so the decoder runs through
 * the data once.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Quarn.Engine;

/// <summary>Decodes WAV files of 8, 16, 24 or 32-bit integer PCM, or of 32-bit floats.</summary>
internal sealed class WavDecoder : ISoundDecoder
{
    public const ushort WholeNumbers = 1;

    private const ushort Floats = 3;
    private const ushort ToldInExtension = 0xFFFE;
    private const int ChunkHeaderBytes = 8;

    private readonly int sampleBytes;
    private readonly bool isFloat;
    private ReadOnlyMemory<byte> rest;

    public WavDecoder(byte[] file)
    {
        var format = FindChunk(file, "fmt "u8).Span;
        if (format.Length < 16)
            throw new InvalidDataException("Its format is cut short.");
        int kind = ReadUInt16LittleEndian(format), bits = ReadUInt16LittleEndian(format[14..]);
        // The extensible form keeps the real kind in the first two bytes of its sub-format, at
        // byte 24.
        if (kind == ToldInExtension && format.Length >= 26)
            kind = ReadUInt16LittleEndian(format[24..]);
        if ((kind, bits) is not ((WholeNumbers, 8 or 16 or 24 or 32) or (Floats, 32)))
            throw new InvalidDataException($"Its samples are of kind {kind} with {bits} bits. Save it uncompressed, with 16 bits.");

        (sampleBytes, isFloat) = (bits / 8, kind == Floats);
        Channels = ReadUInt16LittleEndian(format[2..]);
        Rate = ReadInt32LittleEndian(format[4..]);
        rest = FindChunk(file, "data"u8);
        // With 0 channels this avoids a division by zero, and SoundReader then rejects the count.
        Frames = rest.Length / sampleBytes / Math.Max(Channels, 1);
    }

    public int Rate { get; }

    public int Channels { get; }

    public long Frames { get; }

    public int Read(float[] samples, int count)
    {
        // Only whole samples count, so stray bytes at the end give 0, which ends the reading.
        count = Math.Min(count, rest.Length / sampleBytes);
        var bytes = rest.Span;
        for (int i = 0, at = 0; i < count; i++, at += sampleBytes)
        {
            // The highest byte carries the sign, except that 8-bit samples are unsigned around
            // 128: a byte of 0 gives -1, and the 16-bit bytes 00 80 give -32768 / 32768 = -1.
            samples[i] = sampleBytes switch
            {
                1 => (bytes[at] - 128) / 128f,
                2 => (bytes[at] | (sbyte)bytes[at + 1] << 8) / 32768f,
                3 => (bytes[at] | bytes[at + 1] << 8 | (sbyte)bytes[at + 2] << 16) / 8388608f,
                _ => isFloat ? ReadSingleLittleEndian(bytes[at..]) : ReadInt32LittleEndian(bytes[at..]) / 2147483648f,
            };
        }

        rest = rest[(count * sampleBytes)..];
        return count;
    }

    private static ReadOnlyMemory<byte> FindChunk(byte[] file, ReadOnlySpan<byte> name)
    {
        // Starts behind the 12 bytes of the RIFF header. Positions are long, since a claimed
        // length may reach 4 GB.
        for (long at = 12; at + ChunkHeaderBytes <= file.Length;)
        {
            var header = file.AsSpan((int)at, ChunkHeaderBytes);
            long start = at + ChunkHeaderBytes, length = ReadUInt32LittleEndian(header[4..]);
            if (start + length > file.Length)
                break;
            if (header.StartsWith(name))
                return file.AsMemory((int)start, (int)length);

            // Chunks begin at even places.
            at = start + length + (length & 1);
        }

        throw new InvalidDataException("It is cut short, or its header is damaged.");
    }
}
