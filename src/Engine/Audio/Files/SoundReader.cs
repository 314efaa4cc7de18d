namespace Quarn.Engine;

/// <summary>
/// Decodes a sound file of any format and resamples it for the mixer. Whatever is wrong with the file comes out as an
/// <see cref="InvalidDataException"/>, here or in a later <see cref="Read"/>.
/// </summary>
internal sealed class SoundReader
{
    private const int MostChannels = 8;
    private const int DecodedFrames = 1024;
    private const long LongestSeconds = 24 * 3600;

    // A file of floats may hold anything. The limiter copes with this much.
    private const float GreatestSample = 16;

    private readonly byte[] file;
    private readonly int rate;
    private readonly int channels;
    private readonly float[] decoded;
    private ISoundDecoder decoder;
    private int decodedCount;
    private int position;

    // Four frames of the file. The next one for the mixer lies between the second and the third, by phase / Mixer.Rate.
    private float left0, left1, left2, left3;
    private float right0, right1, right2, right3;
    private int phase = 3 * Mixer.Rate;
    private int framesPastEnd;

    public SoundReader(byte[] file)
    {
        this.file = file;
        long frames;
        try
        {
            decoder = Open(file);
            (rate, channels, frames) = (decoder.Rate, decoder.Channels, decoder.Frames);
        }
        catch (Exception failure) when (failure is not InvalidDataException)
        {
            throw Damage(failure);
        }

        if (rate is < 1000 or > 384000 || channels is < 1 or > MostChannels || frames < 0 || frames > LongestSeconds * rate)
            throw new InvalidDataException($"Its header tells of {frames} frames in {channels} channels at {rate} Hz.");
        Frames = (frames * Mixer.Rate + rate - 1) / rate;
        decoded = new float[DecodedFrames * channels];
    }

    /// <summary>The length in frames at the mixer's sample rate, if the header is right.</summary>
    public long Frames { get; }

    /// <summary>Whether reading wraps from the file's end to its start, without a gap.</summary>
    public bool Loops { get; set; }

    /// <summary>Reads interleaved stereo samples. Returns how many it has written, which is fewer than fit only at the end.</summary>
    public int Read(Span<float> output)
    {
        for (int i = 0; i < output.Length; i += Mixer.Channels, phase += rate)
        {
            for (; phase >= Mixer.Rate; phase -= Mixer.Rate)
                Advance();
            if (framesPastEnd > 2)
                return i;

            float share = (float)phase / Mixer.Rate;
            output[i] = Between(left0, left1, left2, left3, share);
            output[i + 1] = channels == 1 ? output[i] : Between(right0, right1, right2, right3, share);
        }

        return output.Length;
    }

    private static ISoundDecoder Open(byte[] file) => file switch
    {
        [(byte)'R', (byte)'I', (byte)'F', (byte)'F', ..] => new WavDecoder(file),
        [(byte)'O', (byte)'g', (byte)'g', (byte)'S', ..] => new OggDecoder(file),
        [(byte)'I', (byte)'D', (byte)'3', ..] or [0xFF, >= 0xE0, ..] => new Mp3Decoder(file),
        _ => throw new InvalidDataException("It is no WAV, Ogg Vorbis or MP3 file."),
    };

    private static InvalidDataException Damage(Exception failure) => new($"It is damaged. {failure.Message}", failure);

    /// <summary>A Catmull-Rom curve from b to c.</summary>
    private static float Between(float a, float b, float c, float d, float t) =>
        b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    private static float Tamed(float sample) => sample is >= -GreatestSample and <= GreatestSample ? sample : 0;

    private void Advance()
    {
        (left0, left1, left2, left3) = (left1, left2, left3, 0);
        (right0, right1, right2, right3) = (right1, right2, right3, 0);
        if (framesPastEnd > 0 || (position + channels > decodedCount && !TryDecode()))
        {
            framesPastEnd++;
            return;
        }

        left3 = Tamed(decoded[position]);
        if (channels > 1)
            right3 = Tamed(decoded[position + 1]);
        position += channels;
    }

    private bool TryDecode()
    {
        try
        {
            (position, decodedCount) = (0, decoder.Read(decoded, decoded.Length));
            if (decodedCount < channels && Loops)
            {
                decoder = Open(file);
                decodedCount = decoder.Read(decoded, decoded.Length);
            }

            return decodedCount >= channels;
        }
        catch (Exception failure) when (failure is not InvalidDataException)
        {
            throw Damage(failure);
        }
    }
}
