/*
 * Checks game rules that turn plain numbers and names into results: the experience curve, level
 * bonuses, the start of the day, countdown text, country codes and grade colours. Expected values
 * are written out, except on the curve, where the functions are checked against one another. The
 * start of the day also depends on a settable clock and time zone, and the device country on the
 * environment.
 */
using static MorvellanCore.MorvellanGameUtil;

namespace Morvellan.Tests;

public class GameUtilTests
{
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(999, 1)]
    [InlineData(1000, 2)]
    [InlineData(2199, 2)]
    [InlineData(2200, 3)]
    public void Experience_gives_a_level(long exp, int level) =>
        Assert.Equal(level, ExpToLevel(exp));

    [Fact]
    public void Levels_begin_where_the_curve_says()
    {
        // LevelToExp gives the total at which a level starts: 1000 for level 2 and 2200 for level
        // 3, so the step from 2 to 3 is 1200. The range covers levels 2 to 256 and cannot be
        // longer, because one point below the start of 257 already counts as 257.
        Assert.All(
            Enumerable.Range(2, 255),
            level =>
            {
                Assert.Equal(level, ExpToLevel(LevelToExp(level)));
                Assert.Equal(level - 1, ExpToLevel(LevelToExp(level) - 1));
                Assert.Equal(
                    LevelToExp(level),
                    LevelToExp(level - 1) + RequiredExpToNextLevel(level - 1)
                );
            }
        );
        // Stored accounts rely on this single-precision rounding.
        Assert.Equal(257, ExpToLevel(LevelToExp(257) - 1));
    }

    [Theory]
    [InlineData(200, 80, 10, 10)]
    [InlineData(15, 11, 2, 1)]
    [InlineData(1, 0, 0, 0)]
    public void Received_levels_give_bonuses(int level, int health, int power, int resist)
    {
        // Levels 1 to 120 are marked as received in each row, so the differences between the rows
        // come from the level alone.
        var received = Enumerable.Range(1, 120).ToDictionary(it => it.ToString(), _ => true);
        Assert.Equal(
            (health, power, resist),
            (
                GetBonusHealth(level, received),
                GetBonusPower(level, received),
                GetBonusResist(level, received)
            )
        );
        Assert.Equal(0, GetBonusHealth(level, null));
    }

    [Theory]
    [InlineData("2025-03-31T05:59:59.999", "2025-03-31T06:00")]
    [InlineData("2025-03-31T06:00", "2025-04-01T06:00")]
    [InlineData("2025-12-31T23:00", "2026-01-01T06:00")]
    public void The_day_begins_at_six_in_the_time_zone_of_the_device(string now, string next)
    {
        // The instant and the zone are set separately because the result needs both: in UTC the
        // first row is still 20:59 on 30 March. Six o'clock itself belongs to the new day, so from
        // 06:00 the next change is 24 hours away.
        FreshStateAttribute.Time.AdjustTime(DateTimeOffset.Parse($"{now}+09:00"));
        FreshStateAttribute.Time.SetLocalTimeZone(
            TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(9), null, null)
        );

        Assert.Equal(
            DateTimeOffset.Parse($"{next}+09:00").ToUnixTimeMilliseconds(),
            GetNext6AMTimeStamp()
        );
    }

    /// <summary>
    /// Seconds are cut off, not rounded, and the hours do not wrap at 24.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00:00")]
    [InlineData(59_999, "00:00:59")]
    [InlineData((25 * 3600 + 61) * 1000L, "25:01:01")]
    [InlineData(100 * 3600_000L, "100:00:00")]
    public void A_countdown_runs_past_a_day(long milliseconds, string text) =>
        Assert.Equal(text, GetHMSofMiliseconds(milliseconds));

    [Theory]
    [InlineData(null, "kr")]
    [InlineData("", "kr")]
    [InlineData("XX", "kr")]
    [InlineData("5", "kr")]
    [InlineData("GB", "gb")]
    [InlineData("uk", "gb")]
    [InlineData("us", "us")]
    [InlineData("TH", "th")]
    public void A_nation_has_a_country_code(string? nation, string code) =>
        Assert.Equal(code, GetDefaultCountry(false, nation));

    /// <summary>CI sets a language, such as "sv_SE.UTF-8".</summary>
    [Fact]
    public void The_system_names_the_first_country_but_changes_no_number()
    {
        Assert.Equal("-1.5", $"{-1.5}");
        // "sv_SE.UTF-8" splits into three parts with the country in the middle. A value of another
        // shape, such as "C.UTF-8", or none at all ends the test before the country is checked.
        if (
            Environment.GetEnvironmentVariable("LC_ALL")?.Split('_', '.') is not [_, var country, _]
        )
            return;
        GetAllCountries = Countries.GetAllCountries;
        Assert.Equal(country.ToLowerInvariant(), DeviceCountry);
    }

    [Theory]
    [InlineData(-1, "#ffffffff")]
    [InlineData(0, "#ffbcb09e")]
    [InlineData(4, "#ffc1c119")]
    [InlineData(5, "#ffffffff")]
    public void A_grade_has_a_colour(int grade, string colour) =>
        Assert.Equal(colour, GetGradeColor(grade).ToString());
}
