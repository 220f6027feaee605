/*
 * Tests conversions between UTC, Korean time, numeric time stamps and named time zones. Two
 * readers of Korean text are covered: one shifts the time by nine hours to UTC, the other keeps
 * the clock reading as written. Both fall back to the present time when they cannot read the text,
 * so those cases compare with WallClock, which must stand still between the two reads.
 */
using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class TimesTests
{
    [Theory]
    [InlineData("2024-12-31T15:30:00Z", "2025-01-01 00:30:00.000 KST")]
    [InlineData("2024-03-05T18:07:09.045Z", "2024-03-06 03:07:09.045 KST")]
    public void Korean_time_is_nine_hours_ahead(string utc, string korean)
    {
        var time = Utc(utc);
        Assert.Equal(korean, UTCDateTimeToKSTString(time));
        Assert.Equal(time, KSTStringToUTCDateTime(korean));
    }

    [Theory]
    [InlineData("2025-01-01 00:30:15 KST", "2024-12-31T15:30:15Z")]
    [InlineData("2025-01-01 00:30 KST", "2024-12-31T15:30:00Z")]
    [InlineData("2025-01-01 KST", "2024-12-31T15:00:00Z")]
    [InlineData(" 2025-01-01 00:30", "2024-12-31T15:30:00Z")]
    public void Shorter_forms_are_read_too(string korean, string utc)
    {
        var read = KSTStringToUTCDateTime(korean);
        // DateTime equality ignores the kind, so it is compared separately.
        Assert.Equal((Utc(utc), DateTimeKind.Utc), (read, read.Kind));
    }

    /// <summary>
    /// The last row is a valid date, but nine hours earlier lies before the smallest DateTime.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("soon KST")]
    [InlineData("2025-13-01 KST")]
    [InlineData("0001-01-01 KST")]
    public void An_unreadable_time_is_now(string? korean) =>
        Assert.Equal(WallClock.UtcNow, KSTStringToUTCDateTime(korean));

    /// <summary>
    /// Milliseconds are dropped. Without the KST suffix the result is the present time and no error
    /// is logged; with the suffix, a text that cannot be read logs one too.
    /// </summary>
    [Theory]
    [InlineData("2025-01-01 00:30:59.999 KST", "2025-01-01T00:30:59", false)]
    [InlineData("2025-1-1 0:3:5 KST", "2025-01-01T00:03:05", false)]
    [InlineData("2025-01-01 00:30", null, false)]
    [InlineData("2025-13-01 00:30:00 KST", null, true)]
    [InlineData("2025-01-01 00:30 KST", null, true)]
    public void The_clock_in_Korea_is_read_as_it_stands(string korean, string? clock, bool isError)
    {
        using var log = new LogLines();
        var expected = clock is null ? WallClock.Now : DateTime.Parse(clock);
        Assert.Equal(expected, KSTStringToDateTime(korean));
        Assert.Equal(isError, log.Errors.Any());
    }

    /// <summary>
    /// Halves are rounded away from zero, so 0.5 becomes 1 and -0.5 becomes -1.
    /// </summary>
    [Theory]
    [InlineData(0.5, 1)]
    [InlineData(1.4, 1)]
    [InlineData(-0.5, -1)]
    [InlineData(1735689600000.5, 1735689600001)]
    public void Stamps_are_rounded_to_whole_milliseconds(double stamp, double rounded)
    {
        Assert.Equal(rounded, DateTimeToJavaTimeStamp(JavaTimeStampToDateTime(stamp)));
        Assert.Equal(rounded, DateTimeToJavaTimeStamp(UnixTimeStampToDateTime(stamp / 1000)));
    }

    [Fact]
    public void A_time_zone_has_its_own_clock()
    {
        var utc = Utc("2025-07-01T12:00:00Z");
        var berlin = ConvertToTimeZone(utc, "Europe/Berlin");
        Assert.Equal(14, berlin.Hour);
        Assert.Equal(utc, ConvertToUtc(berlin, "Europe/Berlin"));
        Assert.Throws<TimeZoneNotFoundException>(() => ConvertToUtc(berlin, "Ashmere/Lake"));
    }

    /// <summary>
    /// Parsing through DateTimeOffset gives a UTC value, where DateTime.Parse would by default turn
    /// a time ending in Z into local time.
    /// </summary>
    static DateTime Utc(string time) => DateTimeOffset.Parse(time).UtcDateTime;
}
