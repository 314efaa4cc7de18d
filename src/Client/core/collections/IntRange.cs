/// <summary>A range of integers. Nothing keeps <see cref="min"/> below <see cref="max"/>; 0 to 0 means "no range".</summary>
public struct IntRange(int min, int max) : IEquatable<IntRange>
{
    public int max = max;
    public int min = min;

    public IntRange(int value) : this(value, value)
    {
    }

    public readonly int Start => min;

    public readonly int End => max;

    public readonly bool IsZero => min == 0 && max == 0;

    public readonly bool Plain => max == min;

    public readonly bool MinMaxEqual => Plain;

    public static IntRange operator +(IntRange a, IntRange b) => new(unchecked(a.min + b.min), unchecked(a.max + b.max));

    public static IntRange operator -(IntRange a, IntRange b) => new(unchecked(a.min - b.min), unchecked(a.max - b.max));

    public static IntRange operator ++(IntRange a) => new(unchecked(a.min + 1), unchecked(a.max + 1));

    public static bool operator ==(IntRange a, IntRange b) => a.Equals(b);

    public static bool operator !=(IntRange a, IntRange b) => !a.Equals(b);

    public readonly bool Contains(int value, bool inclusiveMax) => min <= value && (inclusiveMax ? value <= max : value < max);

    /// <summary>Tests whether the value is in the range, excluding both ends or only the one that is named.</summary>
    public readonly bool ContainsExclusive(int value, bool onlyMin, bool onlyMax) =>
        onlyMin ? min < value && value <= max
        : onlyMax ? min <= value && value < max
        : min < value && value < max;

    /// <summary>
    /// True when <paramref name="now"/> keeps the margins <paramref name="range"/> to both ends. An end whose margin
    /// is 0 is not checked at all.
    /// </summary>
    public readonly bool Contains(int now, IntRange range) =>
        (range.min == 0 || now - min >= range.min) && (range.max == 0 || max - now >= range.max);

    public readonly bool Overlaps(IntRange range) => max >= range.min && range.max >= min;

    public void Encapsulate(int newMin, int newMax)
    {
        max = Math.Max(max, newMax);
        min = Math.Min(min, newMin);
    }

    public void Encapsulate(IntRange level) => Encapsulate(level.min, level.max);

    public void Encapsulate(IntRange? level)
    {
        if (level is { } present)
            Encapsulate(present);
    }

    public readonly bool Equals(IntRange other) => min == other.min && max == other.max;

    public override readonly bool Equals(object? obj) => obj is IntRange other && Equals(other);

    public override readonly int GetHashCode() => unchecked((min % 65536) + (max << 16));

    public override readonly string ToString() => $"{min} - {max}";

    /// <summary>A compact label: nothing for 0, "x5" or "x3-7".</summary>
    public readonly string ToOptimalString() => !Plain ? $"x{min}-{max}" : min == 0 ? "" : $"x{min}";
}
