using NVorbis;

namespace Quarn.Engine;

internal sealed class OggDecoder(byte[] file) : ISoundDecoder
{
    // Holds nothing but memory, so nobody has to dispose it.
    private readonly VorbisReader reader = new(new MemoryStream(file, writable: false));

    public int Rate => reader.SampleRate;

    public int Channels => reader.Channels;

    public long Frames => reader.TotalSamples;

    public int Read(float[] samples, int count) => reader.ReadSamples(samples, 0, count);
}
