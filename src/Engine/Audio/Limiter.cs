namespace Quarn.Engine;

/// <summary>A look-ahead limiter that keeps the mix from clipping. It delays the sound by 2 ms, and so can turn down smoothly before a peak arrives.</summary>
internal sealed class Limiter
{
    public const float Ceiling = 0.95f;

    private const int Lookahead = Mixer.Rate / 500;
    private const float Recovery = 1 / (0.15f * Mixer.Rate);

    private readonly float[] delayed = new float[Lookahead * Mixer.Channels];
    private readonly float[] cuts = new float[Lookahead];
    private double sumOfCuts;
    private float cut;
    private int holdLeft;
    private int position;

    /// <summary>Limits the samples in place, and returns their peak afterwards.</summary>
    public float Apply(Span<float> samples)
    {
        float greatest = 0;
        for (int i = 0; i < samples.Length; i += Mixer.Channels)
        {
            float left = samples[i], right = samples[i + 1];

            // Each cut in the mean was made with this delayed frame in view, so none is too small for it.
            float gain = 1 - (float)(sumOfCuts / Lookahead);
            ref float oldLeft = ref delayed[position * Mixer.Channels], oldRight = ref delayed[position * Mixer.Channels + 1];
            (samples[i], samples[i + 1]) = (oldLeft * gain, oldRight * gain);
            (oldLeft, oldRight) = (left, right);
            greatest = Math.Max(greatest, Peak(samples[i], samples[i + 1]));

            Follow(Peak(left, right));
            sumOfCuts += (double)cut - cuts[position];
            cuts[position] = cut;
            position = position + 1 == Lookahead ? 0 : position + 1;
        }

        return greatest;
    }

    private static float Peak(float left, float right) => float.MaxNative(Math.Abs(left), Math.Abs(right));

    private void Follow(float peak)
    {
        if (peak > Ceiling)
            (cut, holdLeft) = (Math.Max(cut, 1 - Ceiling / peak), Lookahead);
        else if (holdLeft > 0)
            holdLeft--;
        else
            cut = cut > 1e-4f ? cut - cut * Recovery : 0;
    }
}
