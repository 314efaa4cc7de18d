/*
 * Checks durations, daily limits and time parsing against fixed moments, so that no result depends
 * on the current clock. Moments are Unix seconds and are counted from one noon in UTC. One test
 * changes the time zone of the whole process and has to put it back.
 */
namespace Quarn.Client.Tests.Utils;

public sealed class TimeUtilsTests
{
    private const int Noon = 1_704_110_400; // 2024-01-01

    /// <summary>
    /// Units that are zero are skipped, so 86401 gives "1d 1s". Without seconds the text never
    /// falls below "1m", not even for zero or negative time.
    /// </summary>
    [Theory]
    [InlineData(45, "45s", "1m")]
    [InlineData(200, "3m 20s", "3m")]
    [InlineData(3600, "1h", "1h")]
    [InlineData(86401, "1d 1s", "1d")]
    [InlineData(90061, "1d 1h", "1d 1h")]
    [InlineData(0, "", "1m")]
    [InlineData(-90, "", "1m")]
    public void RemainingTimeShowsItsTwoLargestUnits(int seconds, string withSeconds, string without)
    {
        Assert.Equal(withSeconds, TimeUtils.GetTimeLeft(seconds, withSeconds: true));
        Assert.Equal(without, TimeUtils.GetTimeLeft(seconds, withSeconds: false));
    }

    /// <summary>
    /// Days, and hours in the digit form, appear only when needed, and a negative span is shown as
    /// zero.
    /// </summary>
    [Theory]
    [InlineData(3725, "01:02:05", "01h 02m 05s", "1h")]
    [InlineData(65, "01:05", "01m 05s", "1m")]
    [InlineData(86401, "01:00:00:01", "01d 00h 00m 01s", "1d")]
    [InlineData(-60, "00:00", "00m 00s", "")]
    public void FixedForms(int seconds, string digits, string letters, string highest)
    {
        var span = TimeSpan.FromSeconds((long)seconds);
        Assert.Equal(digits, TimeUtils.ToFourDigitsDuration(span));
        Assert.Equal(letters, TimeUtils.ToLongPositiveDuration(span));
        Assert.Equal(highest, TimeUtils.ToHighestDuration(span));
    }

    /// <summary>
    /// An hour that is exactly now counts as passed, which gives the full 24. With the offset,
    /// 23:00 plus 120 minutes is 01:00, 13 hours after noon.
    /// </summary>
    [Theory]
    [InlineData(12, 0, 24)] // noon is the next day's
    [InlineData(13, 0, 1)]
    [InlineData(13, 60, 2)]
    [InlineData(23, 120, 13)] // the shifted hour stays on the same date
    public void ADayEndsAtTheNextRestart(int hour, int offsetMinutes, int hoursLeft)
    {
        var end = TimeUtils.GetDailyEndMoment(Noon, hour, offsetMinutes != 0, offsetMinutes);
        Assert.Equal(hoursLeft * TimeUtils.SECONDS_IN_ONE_HOUR, end - Noon);
    }

    [Fact]
    public void TheDayResetsAtMidnight()
    {
        var midnight = Noon + 12 * TimeUtils.SECONDS_IN_ONE_HOUR;
        Assert.Equal(1, TimeUtils.GetDailyResetTimeLeft(midnight - 1));
        // At midnight itself the new day has begun, so a whole day is left and not zero.
        Assert.Equal(TimeUtils.SECONDS_IN_ONE_DAY, TimeUtils.GetDailyResetTimeLeft(midnight));
        Assert.False(TimeUtils.IsCurrentDay(midnight, midnight - 1));
    }

    [Fact]
    public void ALocalTimeThatSummerTimeSkipsIsReported()
    {
        // The collector must be in place before the conversion, or its warning would be missed.
        using var reports = new Core.Reports();
        var zone = Environment.GetEnvironmentVariable("TZ");
        UseZone("Europe/Berlin");
        try
        {
            // Windows ignores the variable, and a bare system has no zones.
            var skipped = new DateTime(2024, 3, 31, 2, 30, 0);
            if (!TimeZoneInfo.Local.IsInvalidTime(skipped))
                return;
            // Berlin's clocks jump from 2:00 to 3:00 that night, so 2:30 does not exist; the
            // result is 0 with one warning instead of an exception.
            Assert.Equal(0, TimeUtils.DateTimeToUnixTimestamp(skipped));
            Assert.Equal([ExcMap.RUNTIME_WARNING], reports.Keys);
        }
        finally
        {
            UseZone(zone);
        }

        static void UseZone(string? name)
        {
            // The variable is set before the cache is cleared, because the zone is read again on
            // its next use. A null name removes the variable, which restores a system that had
            // none.
            Environment.SetEnvironmentVariable("TZ", name);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>
    /// Parts count from the right as seconds, minutes and hours: 3600 + 120 + 3 = 3723. An
    /// unreadable part adds nothing.
    /// </summary>
    [Theory]
    [InlineData("1:02:03", 3723)]
    [InlineData("x:30", 30)]
    [InlineData(" 7", 7)]
    [InlineData("", 0)]
    public void TimesAreReadFromTheirLastPart(string text, int seconds) => Assert.Equal(seconds, TimeUtils.ParseTime(text));
}
