/*
 * Hands out slices of the decoded array without copying, so Peek has nothing to wait for and
 * ignores mayDecode.
 */
namespace Quarn.Engine;

/// <summary>Plays samples that were decoded when the clip was loaded.</summary>
internal sealed class MemoryVoice(AudioClip clip, float[] samples) : Voice(clip)
{
    private int position;

    protected override bool IsExhausted => position == samples.Length;

    protected override ReadOnlySpan<float> Peek(int wanted, bool mayDecode) => samples.AsSpan(position, Math.Min(wanted, samples.Length - position));

    protected override void Skip(int count)
    {
        // Wrapping at once keeps IsExhausted false, so a loop goes on within the same mix.
        position += count;
        if (position == samples.Length && Loops)
            position = 0;
    }
}
