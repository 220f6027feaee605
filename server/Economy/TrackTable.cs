namespace MorvellanServer;

/// <summary>The reward of a log-in day: goods, or else one random rune of a rank.</summary>
public readonly record struct LoginReward(Goods Goods, int? RuneRank = null);

/// <summary>The rewards of the account's levels and of the log-in calendar.</summary>
public static class TrackTable
{
    public const int DaysPerWeek = 7;

    /// <summary>A pass's claimed levels are stored as bits, this many to a number.</summary>
    public const int LevelsPerWord = 30;

    /// <summary>Each day pays the keys, but the last one pays the rune pieces or the rune.</summary>
    sealed record Week(int Keys, int RunePieces, int? RuneRank);

    sealed record Table(
        Dictionary<string, long>[] Levels,
        string LoginDaysUntil,
        Week[] LoginWeeks
    );

    static readonly Table table = Tables.Load<Table>("economy/tracks");

    public static int LoginDays => table.LoginWeeks.Length * DaysPerWeek;

    /// <summary>
    /// What every level pays on a track: 0 is free, 1 and 2 are the level passes.
    /// </summary>
    public static List<Goods> LevelReward(int track) => Goods.From(table.Levels[track]);

    /// <summary>The day counts from 0.</summary>
    public static LoginReward LoginReward(int day)
    {
        var week = table.LoginWeeks[day / DaysPerWeek];
        return day % DaysPerWeek < DaysPerWeek - 1
            ? new(new(Goods.Key, week.Keys))
            : new(new(Goods.RunePiece, week.RunePieces), week.RuneRank);
    }

    /// <summary>Only early accounts have the calendar.</summary>
    public static bool HasLoginDays(string? createdDate) =>
        Kst.Parse(createdDate) < Kst.Parse(table.LoginDaysUntil);

    /// <summary>
    /// Rounds exactly as the game's own curve does; a test holds the two together.
    /// </summary>
    public static int LevelAt(long exp) => (int)((MathF.Sqrt(100 * exp + 202500) - 450) / 100 + 1);
}
