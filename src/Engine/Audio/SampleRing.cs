namespace Quarn.Engine;

/// <summary>A lock-free ring buffer of samples for one writing and one reading thread. Both spans stop at the array's end: ask again for the rest.</summary>
internal sealed class SampleRing(int capacity)
{
    private readonly float[] samples = new float[capacity];
    private long written;
    private long taken;

    public int Count => (int)(Volatile.Read(ref written) - Volatile.Read(ref taken));

    /// <summary>The space to write into. The writer calls <see cref="Wrote"/> afterwards.</summary>
    public Span<float> Free => From(written, capacity - Count);

    /// <summary>The samples to read. The reader calls <see cref="Took"/> afterwards.</summary>
    public ReadOnlySpan<float> Filled => From(taken, Count);

    public void Wrote(int count) => Volatile.Write(ref written, written + count);

    public void Took(int count) => Volatile.Write(ref taken, taken + count);

    private Span<float> From(long position, int count)
    {
        int start = (int)(position % capacity);
        return samples.AsSpan(start, Math.Min(count, capacity - start));
    }
}
