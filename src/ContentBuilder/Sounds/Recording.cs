namespace Quarn.ContentBuilder.Sounds;

/// <summary>The mono samples of a finished sound.</summary>
internal sealed record Recording(float[] Samples, int Rate, bool Loops)
{
    public const float EffectLoudness = -18;
    public const float MusicLoudness = EffectLoudness - 8;

    private const int EffectRate = 48000;
    private const int MusicRate = 32000;
    private const int SlicesPerSecond = 100;
    private const int SlicesHeardAsOne = 10;
    private const float DeafBelowHertz = 100;

    public float Seconds => (float)Samples.Length / Rate;

    /// <summary>Synthesizes a validated description.</summary>
    public static Recording Of(SoundSource source) => source.Music is { } piece
        ? new Recording(MusicSynthesis.Make(piece, MusicRate), MusicRate, Loops: true).TurnedTo(MusicLoudness)
        : new Recording(Strike(source.Strokes!), EffectRate, Loops: false).TurnedTo(EffectLoudness);

    /// <summary>The peak level in dBFS.</summary>
    public float Peak() => 20 * MathF.Log10(Math.Max(Samples.Max(), -Samples.Min()));

    /// <summary>
    /// The approximate perceived loudness in dBFS: the mean power of all tenths of a second that are within 10 dB of the
    /// loudest one. So neither pauses nor tails count, and the lowest tones count less.
    /// </summary>
    public float Loudness()
    {
        int slice = Rate / SlicesPerSecond;
        double[] energies = new double[Samples.Length / slice + 2 * SlicesHeardAsOne];
        float follow = 1 - MathF.Exp(-MathF.Tau * DeafBelowHertz / Rate), low = 0;
        float[] samples = Samples;
        for (int i = 0; i < samples.Length; i++)
        {
            low += (samples[i] - low) * follow;
            energies[SlicesHeardAsOne + i / slice] += (samples[i] - low) * (samples[i] - low);
        }

        double[] powers = [.. Enumerable.Range(0, energies.Length - SlicesHeardAsOne + 1)
            .Select(first => energies[first..(first + SlicesHeardAsOne)].Sum() / (slice * SlicesHeardAsOne))];
        double least = powers.Max() / 10;
        return 10 * (float)Math.Log10(powers.Where(power => power >= least).Average());
    }

    private static float[] Strike(Stroke[] strokes)
    {
        var random = new RandomSource(0);
        var parts = Array.ConvertAll(strokes, stroke =>
            (Start: (int)(stroke.At * EffectRate), Samples: StrokeSynthesis.Make(stroke, Notation.Hertz(stroke.Pitch)!.Value, strength: 1, EffectRate, random)));
        float[] sound = new float[parts.Max(part => part.Start + part.Samples.Length)];
        foreach (var (start, samples) in parts)
            StrokeSynthesis.Add(samples, 1, sound.AsSpan(start));
        return sound;
    }

    private Recording TurnedTo(float loudness)
    {
        float[] turned = new float[Samples.Length];
        StrokeSynthesis.Add(Samples, MathF.Pow(10, (loudness - Loudness()) / 20), turned);
        return this with { Samples = turned };
    }
}
