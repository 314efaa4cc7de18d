using NLayer;

namespace Quarn.Engine;

internal sealed class Mp3Decoder(byte[] file) : ISoundDecoder
{
    // Holds nothing but memory, so nobody has to dispose it.
    private readonly MpegFile reader = new(new MemoryStream(file, writable: false));

    public int Rate => reader.SampleRate;

    public int Channels => reader.Channels;

    // The library's length counts the bytes of the decoded floats.
    public long Frames => reader.Length / sizeof(float) / Channels;

    public int Read(float[] samples, int count) => reader.ReadSamples(samples, 0, count);
}
