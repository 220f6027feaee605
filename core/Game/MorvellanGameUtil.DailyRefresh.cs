/*
 * Computes how long it is until the daily refresh at six in the morning, device time, as the
 * difference of two timestamps in milliseconds, and formats such a span for display.
 */
using System.Globalization;

namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    public static DateTime GetUtcNow() => WallClock.UtcNow;

    public static long GetCurrentTimeStamp() => MorvellanCoreUtil.GetCurrentJavaTimeStampUTC();

    public static long GetNext6AMTimeStamp() => GetNext6AMTimeStamp(WallClock.Now);

    /// <summary><paramref name="now"/> is in the device's time zone.</summary>
    public static long GetNext6AMTimeStamp(DateTime now)
    {
        var refresh = now.Date.AddHours(6);
        // At six o'clock sharp the next refresh is already tomorrow's.
        if (now >= refresh)
            refresh = now.Date.AddDays(1).AddHours(6);
        return (long)MorvellanCoreUtil.DateTimeToJavaTimeStamp(refresh);
    }

    public static long GetRemainingMilisecondsToDailyRefresh() =>
        GetNext6AMTimeStamp() - GetCurrentTimeStamp();

    public static string GetHMSofMiliseconds(long milliseconds)
    {
        var span = TimeSpan.FromMilliseconds(milliseconds);
        // Uses the total hours, which do not wrap after a day: 90,000,000 ms gives 25:00:00.
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{(long)span.TotalHours:00}:{span.Minutes:00}:{span.Seconds:00}"
        );
    }
}
