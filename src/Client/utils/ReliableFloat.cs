using System.Globalization;
using ObrelEngine.Utils;

/// <summary>
/// A fixed-point number with four decimal places, deterministic on every device: weights, prices, multipliers. An <c>int</c> is taken as a
/// number, but a <c>long</c> (and so a <c>uint</c>) as the raw value, ten thousand to one.
/// </summary>
public readonly struct ReliableFloat : IComparable<ReliableFloat>, IEquatable<ReliableFloat>
{
    public const int PRECISION = 10000;
    public const int PRECISION_HALF = 100;
    public const long MAX_VALUE = long.MaxValue;
    public const long MAX_DIVISION_VALUE = MAX_VALUE / PRECISION;

    /// <summary>The largest raw value whose square fits. Larger operands lose their fraction before a multiplication.</summary>
    public const long MAX_MULTIPLY_VALUE = 3037000499;

    private const int Digits = 4;

    /// <summary>The same as <see cref="zero"/>: the type has no real NaN.</summary>
    public static readonly ReliableFloat NaN;

    public static readonly ReliableFloat zero;
    public static readonly ReliableFloat one = new(1);
    public static readonly ReliableFloat half = new(0, 5, 0);
    public static readonly ReliableFloat hundred = new(100);
    public static readonly ReliableFloat thousand = new(1000);

    /// <summary>The number times <see cref="PRECISION"/>.</summary>
    public readonly long value;

    public ReliableFloat(long l) => value = l;

    public ReliableFloat(int i) => value = (long)i * PRECISION;

    public ReliableFloat(float f) => value = (long)(float)(f * PRECISION);

    public ReliableFloat(string source) => value = Parse(source).value;

    /// <param name="fractional">The digits behind the point: 0, 5, 1 is 0.05.</param>
    /// <param name="magnitude">How many zeros stand before them.</param>
    /// <param name="positive">The sign, if the parts don't carry it.</param>
    public ReliableFloat(int integral, short fractional, int magnitude, bool? positive = null)
    {
        if (fractional > PRECISION)
            fractional /= 10;
        if (positive is not null)
        {
            integral = Math.Abs(integral);
            fractional = Math.Abs(fractional);
        }

        for (int rest = fractional; rest > 0; rest /= 10)
            magnitude++;

        value = (long)integral * PRECISION + fractional * (PRECISION / Powers10[magnitude]);
        if (positive == false)
            value = -value;
    }

    public float ResultFloat => (float)(value / (double)PRECISION);

    /// <summary>The value truncated towards zero.</summary>
    public int ResultInt => (int)(value / PRECISION);

    /// <summary>The value truncated towards zero. Unlike a true floor, negative numbers round up.</summary>
    public int ResultIntFloor => ResultInt;

    public int ResultIntCeil => HasFraction ? ResultInt + 1 : ResultInt;

    /// <summary>The value rounded to the nearest integer, halves away from zero.</summary>
    public int ResultIntRound => (int)((value + Math.Sign(value) * (PRECISION / 2)) / PRECISION);

    /// <summary>The value rounded away from zero.</summary>
    public int ResultIntEdge => !HasFraction ? ResultInt : value < 0 ? ResultInt - 1 : ResultInt + 1;

    public ReliableFloat Round => new(ResultIntRound);

    private static ReadOnlySpan<int> Powers10 => [1, 10, 100, 1000, 10000, 100000, 1000000];

    private bool HasFraction => value % PRECISION != 0;

    public static implicit operator ReliableFloat(int i) => new(i);

    public static implicit operator ReliableFloat(long l) => new(l);

    public static implicit operator ReliableFloat(float f) => new(f);

    public static implicit operator ReliableFloat(double d) => new((long)(d * PRECISION));

    public static implicit operator float(ReliableFloat f) => f.ResultFloat;

    public static implicit operator int(ReliableFloat f) => f.ResultInt;

    public static implicit operator long(ReliableFloat f) => f.value;

    public static ReliableFloat operator +(ReliableFloat a, ReliableFloat b) => new(a.value + b.value);

    public static ReliableFloat operator -(ReliableFloat a, ReliableFloat b) => new(a.value - b.value);

    public static ReliableFloat operator -(ReliableFloat a) => new(-a.value);

    public static ReliableFloat operator ++(ReliableFloat a) => new(a.value + PRECISION);

    public static ReliableFloat operator --(ReliableFloat a) => new(a.value - PRECISION);

    public static ReliableFloat operator *(ReliableFloat a, ReliableFloat b)
    {
        var left = Magnitude(a.value);
        var right = Magnitude(b.value);
        var reduced = 0;
        if (left > MAX_MULTIPLY_VALUE)
        {
            left /= PRECISION;
            reduced++;
        }

        if (right > MAX_MULTIPLY_VALUE)
        {
            right /= PRECISION;
            reduced++;
        }

        var product = left * right;
        product = reduced switch
        {
            0 => product / PRECISION,
            1 => product,
            _ => product * PRECISION,
        };
        return new((a.value ^ b.value) < 0 ? -(long)product : (long)product);
    }

    /// <summary>Division by zero gives zero.</summary>
    public static ReliableFloat operator /(ReliableFloat a, ReliableFloat b)
    {
        if (b.value == 0)
            return zero;
        return a.value is >= MAX_DIVISION_VALUE or <= -MAX_DIVISION_VALUE
            ? new(a.value / b.value * PRECISION)
            : new(a.value * PRECISION / b.value);
    }

    public static bool operator ==(ReliableFloat a, ReliableFloat b) => a.value == b.value;

    public static bool operator !=(ReliableFloat a, ReliableFloat b) => a.value != b.value;

    public static bool operator <(ReliableFloat a, ReliableFloat b) => a.value < b.value;

    public static bool operator <=(ReliableFloat a, ReliableFloat b) => a.value <= b.value;

    public static bool operator >(ReliableFloat a, ReliableFloat b) => a.value > b.value;

    public static bool operator >=(ReliableFloat a, ReliableFloat b) => a.value >= b.value;

    /// <summary>Truncates to two decimal places.</summary>
    public static float RoundToHalfPrecision(float f) => (int)(float)(f * PRECISION_HALF) / (float)PRECISION_HALF;

    public static float Lerp(ReliableFloat a, ReliableFloat b, ReliableFloat t) => a + (b - a) * t;

    /// <summary>Parses a number with a comma or a point as the decimal separator. Four decimals count; spaces are ignored.</summary>
    public static ReliableFloat Parse(string? source)
    {
        if (string.IsNullOrEmpty(source))
            return zero;

        var text = source.Replace(" ", "");
        var parts = text.Split(',', '.');
        if (parts.Length == 1)
            return new(ParseInteger(text));

        var integral = parts[0] is "" or "-" or "+" ? 0 : ParseInteger(parts[0]);
        var raw = Math.Abs((long)integral) * PRECISION + ParseFraction(parts[1]);
        return new(text[0] == '-' ? -raw : raw);
    }

    public static bool TryParse(string? source, out ReliableFloat result)
    {
        try
        {
            result = Parse(source);
            return true;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            result = zero;
            return false;
        }
    }

    /// <summary>Parses a number. Invalid text gives zero; while authoring it is an error.</summary>
    public static ReliableFloat SafeParse(string? source)
    {
        if (!TryParse(source, out var result) && CompileConstants.EDITOR)
            throw new ArgumentException("unable to parse " + source);
        return result;
    }

    [DebugMethod]
    public static void TestParse(string source) => Log.Info(SafeParse(source).ToString());

    public int CompareTo(ReliableFloat other) => value.CompareTo(other.value);

    public bool Equals(ReliableFloat other) => value == other.value;

    public override bool Equals(object? obj) => obj is ReliableFloat other && Equals(other);

    public override int GetHashCode() => value.GetHashCode();

    public override string ToString() => ToString(false);

    public string ToString(bool plusForPositive)
    {
        var sign = value < 0 ? "-" : plusForPositive && value > 0 ? "+" : "";
        var magnitude = Magnitude(value);
        var whole = (magnitude / PRECISION).ToString(CultureInfo.InvariantCulture);
        var fraction = magnitude % PRECISION;
        return fraction == 0
            ? sign + whole
            : sign + whole + "." + fraction.ToString("0000", CultureInfo.InvariantCulture).TrimEnd('0');
    }

    private static ulong Magnitude(long value) => (ulong)(value < 0 ? -value : value);

    private static int ParseInteger(string text) => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    private static long ParseFraction(string digits)
    {
        long fraction = 0;
        for (var i = 0; i < Math.Max(Digits, digits.Length); i++)
        {
            var digit = i < digits.Length ? digits[i] : '0';
            if (!char.IsAsciiDigit(digit))
                throw new FormatException($"\"{digits}\" is no fraction.");
            if (i < Digits)
                fraction = fraction * 10 + (digit - '0');
        }

        return fraction;
    }
}
