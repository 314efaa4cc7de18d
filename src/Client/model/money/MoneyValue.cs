using MoneyContent;

namespace MoneySharedLogic;

/// <summary>An amount of one currency. Sums and products are clamped to the range of an int.</summary>
public struct MoneyValue(CachedContentLink<MoneyEntry> link, int value)
{
    public int Value = value;
    public CachedContentLink<MoneyEntry> link = link;

    public readonly int Type => link.Id;

    public MoneyEntry? Entry => link.Entry;

    public static MoneyValue operator *(MoneyValue money, int k) => new(money.link, ClampToInt((long)money.Value * k));

    public void Add(int amount)
    {
        if (amount > 0)
            Value = ClampToInt((long)Value + amount);
    }

    public void Add(MoneyValue other)
    {
        if (other.Type != Type)
            throw new ArgumentException($"type mismatch {Type} => {other.Type}", nameof(other));
        Value = ClampToInt((long)Value + other.Value);
    }

    /// <summary>Multiplies and rounds down. Uses single precision, for which prices and rewards are balanced.</summary>
    public void Multiply(float multiplier)
    {
        if (multiplier >= 0)
            Value = (int)MathF.Floor(Value * multiplier);
    }

    public override string ToString() => $"{Entry?.Title} {Value}";

    internal static int ClampToInt(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);
}
