using NLayer;

namespace Quarn.Engine;

internal sealed class Mp3Decoder(byte[] file) : ISoundDecoder
{
    private const int TagHeaderBytes = 10;

    // Holds nothing but memory, so nobody has to dispose it.
    private readonly MpegFile reader = new(WithoutTag(file));

    public int Rate => reader.SampleRate;

    public int Channels => reader.Channels;

    // The library's length counts the bytes of the decoded floats.
    public long Frames => reader.Length / sizeof(float) / Channels;

    public int Read(float[] samples, int count) => reader.ReadSamples(samples, 0, count);

    /// <summary>Skips the ID3 tag: the library would allocate as much memory as the tag claims to be long, up to 256 MB.</summary>
    private static MemoryStream WithoutTag(byte[] file)
    {
        int start = file is [(byte)'I', (byte)'D', (byte)'3', _, _, _, var a, var b, var c, var d, ..] ? TagHeaderBytes + (a << 21 | b << 14 | c << 7 | d) : 0;
        return start < file.Length
            ? new MemoryStream(file, start, file.Length - start, writable: false)
            : throw new InvalidDataException("Its tag is longer than the file.");
    }
}
