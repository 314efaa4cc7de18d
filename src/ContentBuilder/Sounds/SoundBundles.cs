using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>A sound ships as a bundle with one WAV file.</summary>
internal static class SoundBundles
{
    public const string Table = "sound";

    private const float HighestPeak = -0.5f;

    public static byte[]? Make(Sources sources, string name)
    {
        if (Play(sources, name) is not { } sound)
            return null;
        using var bundle = new AssetBundleWriter();
        bundle.Add(name + WavFile.Extension, WavFile.Write(sound.Samples, sound.Rate, channels: 1));
        return bundle.ToBytes();
    }

    /// <summary>Synthesizes a sound. Reports a problem and returns null if its description cannot be played.</summary>
    public static Recording? Play(Sources sources, string name)
    {
        string file = $"sounds/{name}.json";
        var check = new DescriptionCheck(sources, file);
        if (sources.Read<SoundSource>(file) is not { } source || !SoundRules.CanBePlayed(source, check))
            return null;

        var sound = Recording.Of(source);
        float peak = sound.Peak();
        check.Need(peak <= HighestPeak, $"As loud as the others, it peaks at {peak:+0.0;-0.0} dB, needs {HighestPeak} or less. Raise its decay, or lower its noise.");
        return sound;
    }
}
