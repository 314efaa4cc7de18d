/// <summary>
/// A deterministic random number generator for game rules: the same seed gives the same numbers on every device and in every version,
/// because saved games depend on them.
/// </summary>
public sealed class XorRandom
{
    public readonly int initialSeed;

    /// <summary>While set, the generator's state does not advance.</summary>
    public bool locked;

    private int seed_;
    private int steps_;

    public XorRandom(int seed)
    {
        initialSeed = seed;
        Reset();
    }

    public int Currnet => seed_;

    /// <summary>From 0 to <see cref="int.MaxValue"/>.</summary>
    public int Next()
    {
        if (locked)
            return seed_;

        var x = seed_;
        x ^= x << 13;
        x ^= x >> 17;
        x ^= x << 5;
        seed_ = Math.Abs(x);
        steps_++;
        return seed_;
    }

    /// <summary>A number from min to max - 1. Equal bounds do not advance the generator.</summary>
    public int Range(int min, int max) => min == max ? max : min + Next() % (max - min);

    /// <summary>From 0 to max - 1.</summary>
    public int Range(int max)
    {
        var drawn = Next();
        return max == 0 ? drawn : drawn % max;
    }

    /// <summary>A number in the range, both bounds inclusive.</summary>
    public int Range(IntRange range) => Range(range.min, range.max + 1);

    /// <summary>A number from min to max, both inclusive. Equal bounds do not advance the generator.</summary>
    public ReliableFloat FloatRange(ReliableFloat min, ReliableFloat max)
    {
        if (min == max)
            return max;
        var share = new ReliableFloat((long)Next() * ReliableFloat.PRECISION / int.MaxValue);
        return min + share * (max - min);
    }

    /// <summary>A number from 0 to 1, both inclusive.</summary>
    public ReliableFloat Scale() => new(Next() * (1f / (1u << 31)));

    public int RandomIndex<T>(IReadOnlyCollection<T> list) => Range(0, list.Count);

    public T RandomValue<T>(IReadOnlyList<T> list) => list[RandomIndex(list)];

    public void ShuffleList<T>(IList<T> list)
    {
        for (var n = list.Count; n > 1;)
        {
            var i = Range(n);
            n--;
            (list[i], list[n]) = (list[n], list[i]);
        }
    }

    public void Reset() => Reset(initialSeed);

    public void Reset(int seed)
    {
        // The state 0 would never leave 0.
        seed_ = seed == 0 ? 1 : seed;
        steps_ = 0;
    }

    public override string ToString() =>
        steps_ == 0 ? $"[XorRandom seed:{seed_}]" : $"[XorRandom initial:{initialSeed}, seed:{seed_}, steps:{steps_}]";
}
