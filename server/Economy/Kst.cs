using System.Globalization;

namespace MorvellanServer;

/// <summary>
/// The two forms in which times are stored: Korean time as text, and Unix milliseconds.
/// </summary>
public static class Kst
{
    const int Offset = 9;

    public static string Format(DateTime utc) =>
        utc.AddHours(Offset)
            .ToString("yyyy-MM-dd HH:mm:ss.fff 'KST'", CultureInfo.InvariantCulture);

    public static DateTime? Parse(string? text) =>
        DateTimeOffset.TryParse(
            text?.Replace(" KST", $"+0{Offset}:00"),
            CultureInfo.InvariantCulture,
            out var time
        )
            ? time.UtcDateTime
            : null;

    public static long ToUnixMilliseconds(this DateTime utc) =>
        (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
}
