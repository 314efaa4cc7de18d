namespace Quarn.Engine;

/// <summary>One sound. A short one is decoded once; a long one keeps its file, and each voice decodes it while it plays.</summary>
public sealed class AudioClip : EngineObject
{
    private const int LongestDecodedSeconds = 10;

    private readonly Content content;

    private AudioClip(Content content) => this.content = content;

    /// <summary>In seconds.</summary>
    public float Length => content.Seconds;

    public override long MemorySize => content.File?.Length ?? content.Samples.LongLength * sizeof(float);

    /// <summary>
    /// Decodes a WAV, Ogg Vorbis or MP3 file, told apart by content. For anything else, or a damaged file, it logs a warning and returns null.
    /// </summary>
    public static AudioClip? Decode(byte[] file, string name)
    {
        try
        {
            return new AudioClip(Read(file)) { Name = name };
        }
        catch (InvalidDataException damage)
        {
            EngineConsole.Warn($"The sound '{name}' cannot be read: {damage.Message}");
            return null;
        }
    }

    internal Voice NewVoice() => content.File is { } file ? new StreamVoice(this, file) : new MemoryVoice(this, content.Samples);

    private static Content Read(byte[] file)
    {
        var reader = new SoundReader(file);
        float seconds = (float)reader.Frames / Mixer.Rate;
        if (seconds > LongestDecodedSeconds)
            return new Content(seconds, [], file);

        float[] samples = new float[reader.Frames * Mixer.Channels];
        Array.Resize(ref samples, reader.Read(samples));
        if (samples.Length == 0)
            throw new InvalidDataException("It holds no samples.");
        return new Content((float)samples.Length / Mixer.Channels / Mixer.Rate, samples, File: null);
    }

    private sealed record Content(float Seconds, float[] Samples, byte[]? File);

    internal sealed class Loader : IAssetLoader
    {
        public Type AssetType => typeof(AudioClip);

        public object Prepare(Stream file, string name) => Read(TextureLoader.ReadRest(file));

        public EngineObject Finish(object prepared) => new AudioClip((Content)prepared);
    }
}
