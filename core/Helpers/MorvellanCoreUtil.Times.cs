/*
 * Converts between UTC, Korean time strings, millisecond and second timestamps, device time and
 * named time zones. Current time is read through WallClock. Korean time is a fixed nine hours
 * ahead of UTC, and the two KST parsers differ: one subtracts those hours, the other keeps the
 * clock reading as written.
 */
using System.Globalization;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    static readonly TimeSpan KoreaStandardTime = TimeSpan.FromHours(9);

    public static string UTCDateTimeToKSTString(DateTime dateTime)
    {
        // The input counts as UTC whatever its Kind. 20:30 becomes 05:30 on the next day.
        var korean = dateTime + KoreaStandardTime;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{korean.Year}-{korean:MM-dd HH:mm:ss.fff} KST"
        );
    }

    public static string GetCurrentTimeKSTString() => UTCDateTimeToKSTString(WallClock.UtcNow);

    /// <summary>Returns the current time if the text cannot be parsed.</summary>
    public static DateTime KSTStringToUTCDateTime(string? kstString)
    {
        // Keeps the device's time zone out of the parsing. AssumeUniversal alone would convert the
        // result to local time.
        const DateTimeStyles asWritten =
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        var text = (kstString ?? "").Replace("KST", "").Trim();
        var known = DateTime.TryParse(
            text,
            CultureInfo.InvariantCulture,
            asWritten,
            out var korean
        );
        // Year 1 counts as unknown, since subtracting nine hours at its very start would fall
        // below the smallest DateTime and throw.
        return known && korean.Year > 1 ? korean - KoreaStandardTime : WallClock.UtcNow;
    }

    /// <summary>
    /// Parses Korean local time to whole seconds. Returns the device's current time if the text
    /// cannot be parsed.
    /// </summary>
    public static DateTime KSTStringToDateTime(string? kstString)
    {
        // Needs exactly one space between date, time and KST. Later parts are ignored.
        if (kstString?.Split(' ') is not [var date, var time, "KST", ..])
            return WallClock.Now;
        try
        {
            var day = date.Split('-');
            var clock = time.Split(':');
            // No offset is applied, so the result has an unspecified Kind. Seconds are rounded
            // down: 59.987 gives 59.
            return new(
                Whole(day[0]),
                Whole(day[1]),
                Whole(day[2]),
                Whole(clock[0]),
                Whole(clock[1]),
                (int)decimal.Floor(decimal.Parse(clock[2], CultureInfo.InvariantCulture))
            );
        }
        catch (Exception error)
        {
            // Missing parts and out-of-range values, such as month 13, also end up here.
            LogError(error.Message);
            return WallClock.Now;
        }

        static int Whole(string number) => int.Parse(number, CultureInfo.InvariantCulture);
    }

    public static DateTime JavaTimeStampToDateTime(long javaTimeStamp) =>
        WallClock.ToLocal(DateTime.UnixEpoch.AddMilliseconds(javaTimeStamp));

    public static DateTime JavaTimeStampToDateTime(double javaTimeStamp) =>
        JavaTimeStampToDateTime((long)Math.Round(javaTimeStamp, MidpointRounding.AwayFromZero));

    /// <summary>
    /// Multiplying before rounding keeps fractions of a second: 1.5 becomes 1500 milliseconds.
    /// </summary>
    public static DateTime UnixTimeStampToDateTime(double unixTimeStamp) =>
        JavaTimeStampToDateTime(unixTimeStamp * 1000);

    public static double DateTimeToJavaTimeStamp(DateTime dateTime) =>
        WallClock.SinceUnixEpoch(dateTime).TotalMilliseconds;

    public static long GetCurrentJavaTimeStampUTC() =>
        WallClock.Provider.GetUtcNow().ToUnixTimeMilliseconds();

    public static long GetCurrentMillisecondsInUTC() => GetCurrentJavaTimeStampUTC();

    /// <summary>
    /// SpecifyKind changes the label, not the clock reading. Without it, a Local value would be
    /// refused.
    /// </summary>
    public static DateTime ConvertToTimeZone(DateTime utcDateTime, string timeZoneId) =>
        TimeZoneInfo.ConvertTimeFromUtc(
            DateTime.SpecifyKind(utcDateTime, DateTimeKind.Utc),
            TimeZoneInfo.FindSystemTimeZoneById(timeZoneId)
        );

    /// <summary>
    /// The reading belongs to the named zone, so its Kind is cleared. A Kind that contradicts the
    /// zone would throw, as does a reading skipped by a daylight saving change.
    /// </summary>
    public static DateTime ConvertToUtc(DateTime localDateTime, string timeZoneId) =>
        TimeZoneInfo.ConvertTimeToUtc(
            DateTime.SpecifyKind(localDateTime, DateTimeKind.Unspecified),
            TimeZoneInfo.FindSystemTimeZoneById(timeZoneId)
        );
}
