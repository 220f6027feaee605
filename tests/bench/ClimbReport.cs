/*
 * Prints win rates, endings and fight damage for one mode at a time, and passes the verdicts to
 * Aims. Print reduces the runs to one value per act through its local functions, and Note compares
 * these with the mode's range. The last win rate of each player is kept from one call to the next,
 * so a player's modes must come in order of rising difficulty.
 */
using static Morvellan.Bench.Climbs;

namespace Morvellan.Bench;

/// <summary>Prints what runs were like, beside the aims of their mode.</summary>
sealed class ClimbReport
{
    /// <summary>A hundred runs cannot tell a smaller difference.</summary>
    const int Noise = 5;

    /// <summary>
    /// When false, ranges are printed but not enforced, nor is the order of difficulties. Faults
    /// and stalemates are checked regardless.
    /// </summary>
    readonly bool hasAims;
    readonly Dictionary<string, double> wonBefore = [];

    public ClimbReport(bool hasAims)
    {
        this.hasAims = hasAims;
        Console.WriteLine("In %, act by act                  1    2    3    4    5");
    }

    public void Print(ClimbMode mode, Result[] runs)
    {
        double won = Percent(runs, run => run.IsCleared);
        // A player's first mode is compared with 100, so it cannot count as easier. After 54 %
        // won, 59 % passes and 60 % does not.
        bool isEasier = hasAims && won > wonBefore.GetValueOrDefault(mode.Player, 100) + Noise;
        wonBefore[mode.Player] = won;
        Console.WriteLine(
            $"{mode.Name, -13}won {won, 3:0}{Note(mode.Won, [won])}"
                + (isEasier ? "  EASIER than the difficulty before" : "")
        );
        Aims.Require(!isEasier);

        var acts = Enumerable.Range(0, runs.Max(run => run.Act) + 1).ToArray();
        // The share is of all runs, not of those that reached the act, so this row and the won
        // figure add up to 100 before rounding. Stalemates count as ended, and an act below 0
        // counts as the first.
        PrintActs(
            "runs that end",
            mode.LostInAct1,
            act => Percent(runs, run => !run.IsCleared && Math.Max(run.Act, 0) == act),
            aimedActs: 1
        );
        PrintFights("damage of a fight", mode.FightDamage, EStageType.Journey, Damage);
        PrintFights(
            "fights unhurt",
            mode.Unhurt,
            EStageType.Journey,
            fights => Percent(fights, fight => fight.Damage == 0)
        );
        PrintFights("damage of an elite", null, EStageType.JourneyElite, Damage);
        PrintFights("damage of a boss", mode.BossDamage, EStageType.JourneyBoss, Damage);

        string[] faults = [.. runs.SelectMany(run => run.Faults)];
        foreach (string fault in faults.Take(5))
            Console.WriteLine(fault);
        // At most five faults are printed, but a single one fails this check.
        Aims.Require(faults.Length == 0);
        if (Percent(runs, run => run.IsStalemate) is > 0 and var stalemates)
            Aims.AtMost("  given up, stuck", stalemates, "%", 1);

        void PrintFights(string what, Aim? aim, EStageType type, Func<Fight[], double> measure) =>
            PrintActs(
                what,
                aim,
                act =>
                    measure([
                        .. runs.SelectMany(run => run.Fights)
                            .Where(fight => fight.Act == act && fight.Type == type),
                    ])
            );

        void PrintActs(string what, Aim? aim, Func<int, double> measure, int aimedActs = 5)
        {
            // An act without such fights gives NaN, shown as a dash. NaN lies in no range, so it
            // misses an enforced aim.
            double[] values = [.. acts.Select(measure)];
            Console.WriteLine(
                $"  {what, -28}{string.Concat(values.Select(value => double.IsNaN(value) ? "    -" : $"{value, 5:0}"))}"
                    + Note(aim, values.Take(aimedActs))
            );
        }
    }

    string Note(Aim? aim, IEnumerable<double> values)
    {
        if (aim is not { } range)
            return "";
        bool isMet = !hasAims || values.All(range.Allows);
        Aims.Require(isMet);
        return $"  ({range}){(isMet ? "" : " MISSED")}";
    }

    public static void PrintCamps(Result[] runs)
    {
        Console.WriteLine("  act type          fought  lost damage unhurt rounds  camp");
        var camps = runs.SelectMany(run => run.Fights)
            .GroupBy(fight => (fight.Act, fight.Type, fight.Camp));
        foreach (var camp in camps.OrderBy(camp => camp.Key))
        {
            Fight[] fights = [.. camp];
            Console.WriteLine(
                $"{camp.Key.Act + 1, 5} {camp.Key.Type, -14}{fights.Length, 6}{Percent(fights, fight => !fight.IsWon), 4:0} %"
                    + $"{Damage(fights), 5:0} %{Percent(fights, fight => fight.Damage == 0), 5:0} %"
                    + $"{fights.Average(fight => fight.Rounds), 7:0.0}  {camp.Key.Camp}"
            );
        }
    }

    /// <summary>
    /// Average throws on an empty array, hence the NaN.
    /// </summary>
    static double Damage(Fight[] fights) =>
        fights.Length == 0 ? double.NaN : 100 * fights.Average(fight => fight.Damage);

    /// <summary>
    /// Floating-point division turns an empty array into NaN instead of an exception.
    /// </summary>
    static double Percent<T>(T[] all, Func<T, bool> counts) =>
        100.0 * all.Count(counts) / all.Length;
}
