using System.Numerics;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>Synthesizes one stroke: a few decaying sines and a short burst of noise. It starts and ends at 0.</summary>
internal static class StrokeSynthesis
{
    private const float LongestSeconds = 0.6f;
    private const float DecaysHeard = 6;
    private const float ClosingShare = 0.4f;
    private const float PlateAttackSeconds = 0.002f;
    private const float HollowAttackSeconds = 0.008f;
    private const float NoiseSeconds = 0.007f;

    // No plate is quite even, so its lowest mode is two, a hair apart. Their beating tells it from a tone generator.
    private static readonly Partial[] Wood = [new(1, 0.8f, 1), new(1.007f, 0.2f, 1.4f), new(2.76f, 0.75f, 3.2f), new(5.4f, 0.55f, 5.5f)];
    private static readonly Partial[] Stone = [new(1, 0.75f, 1), new(1.004f, 0.25f, 1.1f), new(2.76f, 0.7f, 1.8f), new(5.4f, 0.45f, 3.5f)];

    // The overtones are for small speakers, which have nothing of the hollow's own pitch.
    private static readonly Partial[] Hollow = [new(1, 1, 1), new(2, 0.6f, 1.3f), new(3, 0.3f, 2)];

    /// <param name="strength">1 is usual. A stronger stroke is louder and brighter.</param>
    public static float[] Make(Instrument instrument, float hertz, float strength, int rate, RandomSource random)
    {
        float[] samples = new float[(int)(Math.Min(instrument.Decay * DecaysHeard, LongestSeconds) * rate)];
        float brightness = instrument.Hardness * MathF.Sqrt(strength);
        foreach (var partial in instrument.Body switch { Body.Wood => Wood, Body.Stone => Stone, _ => Hollow })
            AddPartial(samples, instrument, hertz, partial with { Level = partial.Level * (partial.Ratio < 2 ? 1 : brightness) }, rate);
        AddNoise(samples, instrument.Noise, Math.Clamp(hertz * (2 + 3 * brightness), 300, 6000), rate, random);
        Shape(samples, instrument.Level * strength, (instrument.Body == Body.Hollow ? HollowAttackSeconds : PlateAttackSeconds) * rate);
        return samples;
    }

    /// <summary>Mixes the stroke into the sound, and returns how many samples fitted.</summary>
    public static int Add(ReadOnlySpan<float> stroke, float gain, Span<float> sound)
    {
        int count = Math.Min(stroke.Length, sound.Length), i = 0;
        for (; i <= count - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(sound[i..]) + new Vector<float>(stroke[i..]) * gain).CopyTo(sound[i..]);
        for (; i < count; i++)
            sound[i] += stroke[i] * gain;
        return count;
    }

    private static void AddPartial(float[] samples, Instrument instrument, float hertz, Partial partial, int rate)
    {
        double step = Math.Tau * hertz * partial.Ratio / rate, excess = Math.Pow(2, instrument.Fall / 12) - 1;

        // What the rate cannot hold would come back as a false tone.
        if (step * (1 + excess) > 0.9 * Math.PI)
            return;
        double fading = Math.Exp(-partial.Damping / (instrument.Decay * rate)), sinking = Math.Exp(-1 / (instrument.Glide * rate));
        double level = partial.Level, phase = 0;
        for (int i = 0; i < samples.Length && level > 1e-5; i++)
        {
            samples[i] += (float)(level * Math.Sin(phase));
            phase += step * (1 + excess);
            level *= fading;
            excess *= sinking;
        }
    }

    /// <summary>Adds white noise through a wide band-pass filter around the middle frequency. A larger amount also lasts longer.</summary>
    private static void AddNoise(float[] samples, float amount, float middleHertz, int rate, RandomSource random)
    {
        float upper = 1 - MathF.Exp(-MathF.Tau * middleHertz * 1.4f / rate), lower = 1 - MathF.Exp(-MathF.Tau * middleHertz / 2 / rate);
        float fading = MathF.Exp(-1 / (NoiseSeconds * (1 + amount) * rate));
        float once = 0, twice = 0, rumble = 0;
        float level = 3 * amount / MathF.Sqrt(upper);
        for (int i = 0; i < samples.Length && level > 1e-5f; i++, level *= fading)
        {
            once += (random.Range(-1, 1) - once) * upper;
            twice += (once - twice) * upper;
            rumble += (twice - rumble) * lower;
            samples[i] += (twice - rumble) * level;
        }
    }

    private static void Shape(float[] samples, float level, float attackSamples)
    {
        float closingSamples = samples.Length * ClosingShare;
        for (int i = 0, left = samples.Length - 1; left >= 0; i++, left--)
            samples[i] *= level * Smooth(i / attackSamples) * Smooth(left / closingSamples);
    }

    private static float Smooth(float share) => share >= 1 ? 1 : share * share * (3 - 2 * share);

    /// <param name="Damping">How many times faster than the instrument's decay it dies.</param>
    private readonly record struct Partial(float Ratio, float Level, float Damping);
}
