using System.Numerics;

namespace Quarn.Engine;

/// <summary>One playing clip in the mixer. The main thread controls it; <see cref="MixInto"/> may run on the device's thread.</summary>
internal abstract class Voice(AudioClip clip)
{
    // 10 ms: a faster change of loudness is heard as a click.
    private const int RampFrames = Mixer.Rate / 100;

    private volatile bool loops;
    private volatile bool hasEnded;
    private volatile bool isStopping;
    private volatile float goal;
    private bool hasBegun;
    private float gain;
    private float rampEnd;
    private int rampLeft;

    public AudioClip Clip => clip;

    /// <summary>The source that plays it; null once it was stopped.</summary>
    public AudioSource? Source { get; set; }

    public bool Loops { get => loops; set => loops = value; }

    /// <summary>The target gain that it ramps to.</summary>
    public float Goal { get => goal; set => goal = value; }

    public bool HasEnded => hasEnded;

    /// <summary>The decoding error that has ended it early, or null.</summary>
    public virtual string? Damage => null;

    public void Stop() => (Source, isStopping) = (null, true);

    /// <summary>Starts decoding the first samples in the background.</summary>
    public virtual void Prepare()
    {
    }

    /// <param name="mayDecode">The caller has time to wait for samples. A device has not.</param>
    public void MixInto(Span<float> output, bool mayDecode)
    {
        FollowGoal();
        while (!output.IsEmpty && !hasEnded)
        {
            var samples = Peek(output.Length, mayDecode);
            if (samples.IsEmpty)
            {
                hasEnded = IsExhausted || isStopping;
                return;
            }

            int ramped = Ramp(samples, output);
            Add(samples[ramped..], gain, output[ramped..]);
            Skip(samples.Length);
            output = output[samples.Length..];
            hasEnded = IsExhausted || (isStopping && gain == 0);
        }
    }

    /// <summary>True when no more samples will come.</summary>
    protected abstract bool IsExhausted { get; }

    /// <summary>The next interleaved stereo samples; perhaps fewer than wanted.</summary>
    protected abstract ReadOnlySpan<float> Peek(int wanted, bool mayDecode);

    protected abstract void Skip(int count);

    private static void Add(ReadOnlySpan<float> samples, float gain, Span<float> output)
    {
        if (gain == 0)
            return;
        int i = 0;
        for (; i <= samples.Length - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(output[i..]) + new Vector<float>(samples[i..]) * gain).CopyTo(output[i..]);
        for (; i < samples.Length; i++)
            output[i] += samples[i] * gain;
    }

    private void FollowGoal()
    {
        float wanted = isStopping ? 0 : goal;

        // A stroke keeps its attack. A loop has no beginning at which it would be silent, so it is faded in.
        if (!hasBegun && !loops)
            gain = rampEnd = wanted;
        hasBegun = true;
        if (wanted != rampEnd)
            (rampEnd, rampLeft) = (wanted, RampFrames);
    }

    /// <summary>Mixes samples for as long as the gain is ramping, and returns how many.</summary>
    private int Ramp(ReadOnlySpan<float> samples, Span<float> output)
    {
        int i = 0;
        for (; rampLeft > 0 && i < samples.Length; i += Mixer.Channels, rampLeft--)
        {
            gain = rampLeft == 1 ? rampEnd : gain + (rampEnd - gain) / rampLeft;
            output[i] += samples[i] * gain;
            output[i + 1] += samples[i + 1] * gain;
        }

        return i;
    }
}
