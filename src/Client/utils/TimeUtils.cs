using System.Globalization;

/// <summary>Converts game time (Unix seconds, UTC) to dates, remaining times and the duration texts that players see. Main thread only.</summary>
public static class TimeUtils
{
    public const int SECONDS_IN_ONE_MINUTE = 60;
    public const int SECONDS_IN_ONE_HOUR = 3600;
    public const int SECONDS_IN_ONE_DAY = 86400;
    public const int SECONDS_IN_ONE_WEEK = 604800;
    public const int SECONDS_IN_ONE_MONTH = 2592000;
    public const int SECONDS_IN_ONE_YEAR = 31536000;
    public const int SECONDS_IN_TEN_YEARS = 315360000;
    public const int MINUTES_IN_ONE_DAY = 1440;
    public const int MAX_TIME_ZONE_OFFSET_MINUTES = 840;

    public static readonly DateTime StartDateTime = DateTime.UnixEpoch;

    private const string WithoutSeconds = "D:H:M";
    private const int ShortUnits = 2;

    private static readonly TimeUtilsNonAlloc timeUtils_ = new()
    {
        useValueNames = true,
        hideEmptyValues = true,
        includeDays = true,
        omitZeroPrefix = true,
    };

    public static string D => TimeUtilsNonAlloc.Letters[0];

    public static string H => TimeUtilsNonAlloc.Letters[1];

    public static string M => TimeUtilsNonAlloc.Letters[2];

    public static string S => TimeUtilsNonAlloc.Letters[3];

    public static void SetLetters(string d, string h, string m, string s) => TimeUtilsNonAlloc.SetLetters(d, h, m, s);

    public static int GetCurrentTime() => (int)(Time.UtcNow - StartDateTime).TotalSeconds;

    public static DateTime UnixTimeStampToDateTime(long unixTimeStamp, bool useLocalTime = false)
    {
        var utc = StartDateTime.AddSeconds(unixTimeStamp);
        return useLocalTime ? utc.ToLocalTime() : utc;
    }

    /// <summary>Converts a date to Unix seconds. One that isn't marked as UTC counts as local time.</summary>
    public static int DateTimeToUnixTimestamp(DateTime dateTime)
    {
        try
        {
            return (int)(TimeZoneInfo.ConvertTimeToUtc(dateTime) - StartDateTime).TotalSeconds;
        }
        catch (ArgumentException exception)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Cannot convert DateTime {dateTime} to Utc.", exc: exception);
            return 0;
        }
    }

    public static bool IsCurrentDay(int currentTimestamp, int timestamp) =>
        UnixTimeStampToDateTime(currentTimestamp).Date == UnixTimeStampToDateTime(timestamp).Date;

    /// <summary>The next midnight, UTC. At midnight itself that is the one a day later.</summary>
    public static int GetDailyResetTime(int currentTimestamp) =>
        DateTimeToUnixTimestamp(UnixTimeStampToDateTime(currentTimestamp).Date.AddDays(1));

    public static int GetDailyResetTimeLeft(int currentTimestamp) =>
        GetSecondsLeft(currentTimestamp, GetDailyResetTime(currentTimestamp));

    /// <summary>The next moment at which the day of an offer or a quest starts anew.</summary>
    /// <param name="restartTime">The hour, UTC.</param>
    /// <param name="timeZoneOffset">Minutes by which a region's restart is shifted.</param>
    public static int GetDailyEndMoment(int currentTimestamp, int restartTime, bool gotTimeZoneOffset, int timeZoneOffset)
    {
        var now = UnixTimeStampToDateTime(currentTimestamp);
        var restart = new DateTime(now.Year, now.Month, now.Day, restartTime, 0, 0, DateTimeKind.Utc);
        if (gotTimeZoneOffset)
            restart = now.Date + restart.AddMinutes(timeZoneOffset).TimeOfDay;
        return DateTimeToUnixTimestamp(now < restart ? restart : restart.AddDays(1));
    }

    /// <param name="dayId">1 for Monday to 7 for Sunday.</param>
    public static DayOfWeek GetDayOfWeek(int dayId)
    {
        if (dayId is >= 1 and <= 7)
            return (DayOfWeek)(dayId % 7);
        Exc.Report(ExcMap.RUNTIME_WARNING, $"Trying to convert incorrect day id to DayOfWeek: {dayId}");
        return DayOfWeek.Monday;
    }

    public static int GetSecondsLeft(int currentTimeStamp, int endTimeStamp) => Math.Max(0, endTimeStamp - currentTimeStamp);

    public static int GetMinutesLeft(int currentTimeStamp, int endTimeStamp) =>
        GetSecondsLeft(currentTimeStamp, endTimeStamp) / SECONDS_IN_ONE_MINUTE;

    /// <summary>The time left; negative once the end has passed.</summary>
    public static TimeSpan GetTimeLeftTimeSpan(int currentTimeStamp, int endTimeStamp) =>
        TimeSpan.FromSeconds((long)endTimeStamp - currentTimeStamp);

    /// <summary>Formats a duration with its two largest units. Without seconds, less than a minute shows as one minute.</summary>
    public static string GetTimeLeft(int seconds, bool withSeconds) => GetTimeLeft(TimeSpan.FromSeconds((long)seconds), withSeconds);

    public static string GetTimeLeft(int currentTimeStamp, int endTimeStamp, bool withSeconds) =>
        GetTimeLeft(GetTimeLeftTimeSpan(currentTimeStamp, endTimeStamp), withSeconds);

    public static string GetTimeLeftHighest(int currentTimeStamp, int endTimeStamp) =>
        ToHighestDuration(GetTimeLeftTimeSpan(currentTimeStamp, endTimeStamp));

    public static string GetTimePassed(DateTime timeStampInPast, DateTime currentDateTime) =>
        ToHighestDuration(currentDateTime - timeStampInPast);

    public static int SecondsToDays(float seconds) => TimeSpan.FromSeconds(seconds).Days;

    /// <summary>The minutes component of a duration, 0 to 59.</summary>
    public static int SecondsToMinutes(float seconds) => TimeSpan.FromSeconds(seconds).Minutes;

    /// <summary>Parses "30", "1:30" or "1:00:30" into seconds. A part that is not a number counts as 0.</summary>
    public static int ParseTime(string? source)
    {
        if (string.IsNullOrEmpty(source))
            return 0;

        var parts = source.Split(':');
        if (parts.Length > 3)
            throw new NotImplementedException("unable to parse time format " + source);

        var seconds = 0;
        foreach (var part in parts)
        {
            int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number);
            seconds = seconds * 60 + number;
        }

        return seconds;
    }

    /// <summary>Formats a duration with its largest units that aren't zero: "1d 1h".</summary>
    /// <param name="format">Holds "D", "H", "M" and "S" for the units that may appear. Null means all.</param>
    public static string ToShortPositiveDuration(TimeSpan timeSpan, int maxValueSetsAmount = ShortUnits, string? format = null)
    {
        timeUtils_.ConvertTicksToTime(timeSpan.Ticks, maxValueSetsAmount, format);
        return timeUtils_.ToString();
    }

    public static string ToTimerCounter(int seconds, int maxValueSetsAmount = ShortUnits, string? format = null) =>
        ToShortPositiveDuration(TimeSpan.FromSeconds((long)seconds), maxValueSetsAmount, format);

    /// <summary>Formats a duration with its largest unit only; empty for less than a minute.</summary>
    public static string ToHighestDuration(TimeSpan timeSpan) =>
        timeSpan.Days > 0 ? $"{timeSpan.Days}{D}"
        : timeSpan.Hours > 0 ? $"{timeSpan.Hours}{H}"
        : timeSpan.Minutes > 0 ? $"{timeSpan.Minutes}{M}"
        : "";

    public static string ToTimeWithoutSecondsDuration(TimeSpan timeSpan) => ToHighestDuration(timeSpan);

    public static string ToLongPositiveDuration(TimeSpan timeSpan)
    {
        timeSpan = PositiveOrZero(timeSpan);
        var minutes = $"{timeSpan.Minutes:00}{M} {timeSpan.Seconds:00}{S}";
        return timeSpan.Days > 0 ? $"{timeSpan.Days:00}{D} {timeSpan.Hours:00}{H} {minutes}"
            : timeSpan.Hours > 0 ? $"{timeSpan.Hours:00}{H} {minutes}"
            : minutes;
    }

    public static string ToFourDigitsDuration(TimeSpan timeSpan)
    {
        timeSpan = PositiveOrZero(timeSpan);
        var minutes = $"{timeSpan.Minutes:00}:{timeSpan.Seconds:00}";
        return timeSpan.Days > 0 ? $"{timeSpan.Days:00}:{timeSpan.Hours:00}:{minutes}"
            : timeSpan.Hours > 0 ? $"{timeSpan.Hours:00}:{minutes}"
            : minutes;
    }

    public static string ToFourDigitsCounter(int seconds) => ToFourDigitsDuration(TimeSpan.FromSeconds((long)seconds));

    public static string DateTimeToHoursMinutes(DateTime dateTime) => $"{dateTime.Hour:00}:{dateTime.Minute:00}";

    public static string GetMinutesInterval(int minutes) => minutes switch
    {
        <= 5 => "0-5",
        <= 10 => "5-10",
        <= 20 => "10-20",
        <= 30 => "20-30",
        <= 60 => "30-60",
        <= 120 => "60-120",
        _ => "120+",
    };

    private static string GetTimeLeft(TimeSpan left, bool withSeconds)
    {
        if (withSeconds)
            return ToShortPositiveDuration(left);
        var shown = left < TimeSpan.FromMinutes(1L) ? TimeSpan.FromMinutes(1L) : left;
        return ToShortPositiveDuration(shown, ShortUnits, WithoutSeconds);
    }

    private static TimeSpan PositiveOrZero(TimeSpan timeSpan) => timeSpan < TimeSpan.Zero ? TimeSpan.Zero : timeSpan;
}
