/// <summary>Conversions between the game's Unix seconds and dates.</summary>
public static class TimeUtils
{
    /// <summary>Whole seconds since 1970. A date that isn't marked as UTC counts as local time.</summary>
    public static int DateTimeToUnixTimestamp(DateTime dateTime)
    {
        try
        {
            return (int)(dateTime.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;
        }
        catch (ArgumentException exception)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Cannot convert DateTime {dateTime} to Utc.", exc: exception);
            return 0;
        }
    }
}
