using System.Globalization;

/// <summary>Formats the dates in front of log lines without allocating a string.</summary>
public static class BsdTimeUtils
{
    public const int DateLength = 23;

    /// <summary>Writes "2021-03-04T05:06:07.089", in ASCII, and returns its length.</summary>
    public static int WriteDate(long ticks, Span<byte> buffer)
    {
        // The round-trip form is the platform's fastest. It goes on with four digits more than a log needs.
        Span<byte> date = stackalloc byte[DateLength + 4];
        new DateTime(ticks).TryFormat(date, out _, "O", CultureInfo.InvariantCulture);
        date[..DateLength].CopyTo(buffer);
        return DateLength;
    }
}
