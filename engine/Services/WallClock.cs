namespace MorvellanEngine;

/// <summary>
/// The only source of the date, the time of day and the time zone. Animations and delays use <see
/// cref="Clock"/>, which advances with the frames.
/// </summary>
public static class WallClock
{
    /// <summary>Tests replace the provider with a fake.</summary>
    public static TimeProvider Provider { get; set; } = TimeProvider.System;

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;

    /// <summary>The time in the device's time zone.</summary>
    public static DateTime Now => ToLocal(UtcNow);

    public static DateTime ToLocal(DateTime utc) =>
        TimeZoneInfo.ConvertTimeFromUtc(utc, Provider.LocalTimeZone);

    /// <summary>
    /// A time that is not marked as UTC is taken to be in the device's time zone.
    /// </summary>
    public static TimeSpan SinceUnixEpoch(DateTime time) =>
        time
        - DateTime.UnixEpoch
        - (
            time.Kind == DateTimeKind.Utc
                ? TimeSpan.Zero
                : Provider.LocalTimeZone.GetUtcOffset(time)
        );
}
