/*
 * Turns a tick count into short text kept in one reusable buffer. ConvertTicksToTime splits the
 * ticks into four unit values and appends the chosen ones; Text, Write and ToString then read what
 * the last conversion left. The option fields are read during conversion, so set them first. The
 * unit letters are static and shared by all instances.
 */
using System.Globalization;
using System.Text;

/// <summary>Formats durations into its own buffer, without allocating: "03:25", or "1d 1h" with all options on. Not thread-safe.</summary>
public sealed class TimeUtilsNonAlloc
{
    public const int TYPES_AMOUNT = 4;
    public const int HOUR_PER_DAY = 24;
    public const int MINUTES_PER_HOUR = 60;
    public const int SECONDS_PER_MINUTE = 60;
    public const int MAX_CHARS = 60;

    public bool useValueNames;
    public bool hideEmptyValues;
    public bool includeDays;
    public bool omitZeroPrefix;

    private static string[] names_ = ["d", "h", "m", "s"];

    /// <summary>
    /// Days, hours, minutes, seconds: the same index picks the letter in names_, so both must keep
    /// this order.
    /// </summary>
    private readonly int[] values_ = new int[TYPES_AMOUNT];
    private readonly char[] buffer_ = new char[MAX_CHARS];
    private int length_;

    /// <summary>Letters of days, hours, minutes and seconds.</summary>
    public static IReadOnlyList<string> Letters => names_;

    /// <summary>
    /// A view of the buffer, not a copy: the next conversion overwrites it.
    /// </summary>
    public ReadOnlySpan<char> Text => buffer_.AsSpan(0, length_);

    public static void SetLetters(string d, string h, string m, string s) => names_ = [d, h, m, s];

    /// <param name="maxValueSetsAmount">How many units are written, from the largest on.</param>
    /// <param name="format">Holds "D", "H", "M" and "S" for the units that count. Null means all.</param>
    public void ConvertTicksToTime(long ticks, int maxValueSetsAmount, string? format)
    {
        // Negative durations count as zero, and fractions of a second are cut off.
        var seconds = Math.Max(0, ticks) / TimeSpan.TicksPerSecond;
        var minutes = seconds / SECONDS_PER_MINUTE;
        var hours = minutes / MINUTES_PER_HOUR;
        values_[0] = HasUnit(format, 'D') ? (int)(hours / HOUR_PER_DAY) : 0;
        values_[1] = HasUnit(format, 'H') ? (int)(hours % HOUR_PER_DAY) : 0;
        values_[2] = HasUnit(format, 'M') ? (int)(minutes % MINUTES_PER_HOUR) : 0;
        values_[3] = HasUnit(format, 'S') ? (int)(seconds % SECONDS_PER_MINUTE) : 0;

        length_ = 0;
        // One past the last nonzero unit, or 0 if all are zero. Trailing zeros are thus dropped:
        // two hours give "02", not "02:00".
        var end = values_.AsSpan().LastIndexOfAnyExcept(0) + 1;
        var unit = includeDays ? 0 : 1;
        // For 3 minutes 25 seconds and two units, the default options give "00:03";
        // hideEmptyValues skips the hours and gives "03:25".
        for (var written = 0; written < maxValueSetsAmount; written++, unit++)
        {
            while (hideEmptyValues && unit < end && values_[unit] == 0)
                unit++;

            // Without hiding, the first unit stands even for a duration of zero.
            if (unit >= end && (hideEmptyValues || written > 0))
                return;
            if (written > 0)
                Append(useValueNames ? " " : ":");
            AppendNumber(values_[unit]);
            if (useValueNames)
                Append(names_[unit]);
        }
    }

    public void Write(Stream stream)
    {
        // A UTF-16 char needs at most three bytes in UTF-8, so the text always fits.
        Span<byte> bytes = stackalloc byte[MAX_CHARS * 3];
        stream.Write(bytes[..Encoding.UTF8.GetBytes(Text, bytes)]);
    }

    public override string ToString() => new(Text);

    [ResetsStatics]
    private static void ResetStatics() => SetLetters("d", "h", "m", "s");

    private static bool HasUnit(string? format, char unit) => string.IsNullOrEmpty(format) || format.Contains(unit);

    private void Append(string text)
    {
        var fitting = Math.Min(text.Length, buffer_.Length - length_);
        text.AsSpan(0, fitting).CopyTo(buffer_.AsSpan(length_));
        length_ += fitting;
    }

    private void AppendNumber(int number)
    {
        // If the number does not fit, TryFormat sets written to 0 and the length stays as it was.
        number.TryFormat(buffer_.AsSpan(length_), out var written, omitZeroPrefix ? "" : "D2", CultureInfo.InvariantCulture);
        length_ += written;
    }
}
