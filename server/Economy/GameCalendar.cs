namespace MorvellanServer;

/// <summary>
/// Half-days, days, weeks, passes and seasons, counted from Monday 5 January 2026, 06:00, at a
/// server's location. Earlier times belong to the first period. All times are UTC.
/// </summary>
public sealed class GameCalendar(string location)
{
    /// <summary>Tells the game which location's calendar its server keeps.</summary>
    public const string LocationNode = "GlobalVariables/Location";

    const int FirstId = 2,
        WeeksPerPass = 6,
        WeeksPerSeason = 24;

    static readonly DateTime start = new(2026, 1, 5, 6, 0, 0, DateTimeKind.Utc);

    public long HalfDay(DateTime time) =>
        Math.Max(
            0,
            (time + UtcOffset(location, time) - start).Ticks / (12 * TimeSpan.TicksPerHour)
        );

    public long Day(DateTime time) => HalfDay(time) / 2;

    public int Week(DateTime time) => (int)(Day(time) / 7);

    public int Pass(DateTime time) => FirstId + Week(time) / WeeksPerPass;

    public int Season(DateTime time) => FirstId + Week(time) / WeeksPerSeason;

    public DateTime HalfDayStart(long halfDay)
    {
        var local = start.AddHours(12 * halfDay);
        return local - UtcOffset(location, local - UtcOffset(location, local));
    }

    public DateTime DayStart(long day) => HalfDayStart(day * 2);

    public DateTime WeekStart(int week) => DayStart(week * 7L);

    /// <summary>A pass ends where the next one starts.</summary>
    public DateTime PassStart(int pass) => WeekStart((pass - FirstId) * WeeksPerPass);

    public DateTime SeasonStart(int season) => WeekStart((season - FirstId) * WeeksPerSeason);

    /// <summary>
    /// The offset of a location's clocks, with daylight saving; 0 for an unknown one.
    /// </summary>
    public static TimeSpan UtcOffset(string location, DateTime time)
    {
        int hours = location switch
        {
            "asia-northeast3" or "asia-northeast1" => 9,
            "asia-east1" or "asia-southeast1" => 8,
            "europe-west1" => 1,
            "us-central1" => -6,
            "australia-southeast1" => 10,
            _ => 0,
        };
        var standard = time.AddHours(hours);
        bool isSummer = location switch
        {
            "europe-west1" or "europe-west2" => standard >= FirstSunday(4).AddDays(-7).AddHours(2)
                && standard < FirstSunday(11).AddDays(-7).AddHours(3),
            "us-central1" => standard >= FirstSunday(3).AddDays(7) && standard < FirstSunday(11),
            "australia-southeast1" => standard >= FirstSunday(10) || standard < FirstSunday(4),
            _ => false,
        };
        return TimeSpan.FromHours(isSummer ? hours + 1 : hours);

        DateTime FirstSunday(int month)
        {
            var first = new DateTime(standard.Year, month, 1);
            return first.AddDays((7 - (int)first.DayOfWeek) % 7);
        }
    }
}
