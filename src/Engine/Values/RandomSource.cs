/*
 * Draws each number from one 64-bit state, which NextBits advances and mixes into 32 bits. A
 * result thus depends on the seed and on how many draws came before, so an extra draw anywhere
 * shifts the later ones.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A seeded random number generator: the same seed gives the same numbers on every machine.</summary>
public sealed class RandomSource
{
    private ulong state;

    /// <summary>
    /// Multiplying by an odd number and the xor can both be undone, so different seeds, negative
    /// ones included, give different states.
    /// </summary>
    public RandomSource(int seed) => state = unchecked((uint)seed * 0x9E3779B97F4A7C15UL) ^ 0xD1B54A32D192ED03UL;

    /// <summary>Seeded by the host.</summary>
    public static RandomSource Global { get; internal set; } = new(0);

    /// <summary>From 0 to end - 1.</summary>
    public int Next(int end)
    {
        if (end <= 0)
            throw new ArgumentOutOfRangeException(nameof(end), end, "Ask for a number below 1 or more.");
        // The upper half of the product scales the bits to the range without reaching its end:
        // 0x80000000 with an end of 6 gives 3.
        return (int)(((ulong)NextBits() * (ulong)end) >> 32);
    }

    public int Next(int start, int end)
    {
        if (end <= start)
            throw new ArgumentOutOfRangeException(nameof(end), end, $"The end has to lie above the start, {start}.");
        // The width is taken in long because it can exceed an int, as from int.MinValue to
        // int.MaxValue.
        return (int)(start + (long)(((ulong)NextBits() * (ulong)((long)end - start)) >> 32));
    }

    /// <summary>From 0 to 1, both possible.</summary>
    public float Value() => (NextBits() >> 8) / (float)0xFFFFFF;

    public float Range(float from, float to) => from + (to - from) * Value();

    public Vector2 InsideUnitCircle()
    {
        float angle = Range(0, 2 * MathF.PI);
        // Area grows with the square of the distance; without the root, points would crowd at the
        // centre.
        float distance = MathF.Sqrt(Value());
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance;
    }

    public Vector3 InsideUnitSphere()
    {
        // Slices of equal height have equal shares of a sphere's surface, so an even height gives
        // even directions.
        float height = Range(-1, 1);
        float angle = Range(0, 2 * MathF.PI);
        float ring = MathF.Sqrt(MathF.Max(0, 1 - height * height));
        return new Vector3(ring * MathF.Cos(angle), height, ring * MathF.Sin(angle)) * MathF.Cbrt(Value());
    }

    [ResetsStatics]
    private static void ResetStatics() => Global = new RandomSource(0);

    // SplitMix64: small, fast, and without a state that gets stuck.
    private uint NextBits()
    {
        state += 0x9E3779B97F4A7C15UL;
        ulong mixed = state;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9UL;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBUL;
        return (uint)((mixed ^ (mixed >> 31)) >> 32);
    }
}
