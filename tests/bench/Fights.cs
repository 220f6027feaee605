/*
 * Plays seeded fights one after another on this thread and reports their speed, length, allocation
 * and errors. Run picks wild fights or its own Play, warms up, then measures. Play sets up the
 * screen and the player that a fight uses before it calls Fight, which blocks until the fight is
 * decided.
 */
using System.Diagnostics;

namespace Morvellan.Bench;

/// <summary>Measures how many fights a second the rules can play.</summary>
static class Fights
{
    [Benchmark("fights", "[--wild] [COUNT]")]
    public static void Run(string[] options)
    {
        bool isWild = options.Contains("--wild");
        // COUNT is read from the last option alone, so "--wild" by itself fails to parse and gives
        // 20,000. It must be at least 1, as the averages divide by it.
        int count =
            int.TryParse(options.LastOrDefault(), out int asked) ? asked
            : isWild ? 20_000
            : 10_000;
        Func<int, bool> play = isWild ? WildFight.Play : Play;
        // Warming up lets the runtime compile the rules before the clock starts. The log is not
        // yet counted here.
        for (int seed = 0; seed < 300; seed++)
            play(seed);
        int won = 0,
            errors = 0;
        long rounds = 0,
            before = GC.GetAllocatedBytesForCurrentThread();
        Log.Written += line => errors += line.Level == LogLevel.Info ? 0 : 1;
        var watch = Stopwatch.StartNew();
        for (int seed = 0; seed < count; seed++)
        {
            int known = errors;
            won += play(seed) ? 1 : 0;
            // The counter is static, so it must be read before the next fight starts.
            rounds += CombatData.RoundCounter;
            if (errors > known)
                Console.Error.WriteLine($"in fight {seed}");
        }
        double seconds = watch.Elapsed.TotalSeconds;
        long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        Console.WriteLine(
            $"{count} fights, {count / seconds:0} a second: {won * 100L / count} % won, "
                + $"{rounds / (double)count:0.0} rounds and {bytes / count / 1024} KB each"
        );
        Console.WriteLine($"{errors} lines of errors, {WildFight.Endless} without an end");
        Aims.Require(errors == 0 && WildFight.Endless == 0);
        if (!isWild)
            Aims.AtLeast("fights a second", count / seconds, "", 2000);
    }

    /// <summary>Plays the starting spells against one of the first camps.</summary>
    static bool Play(int seed)
    {
        ICombatScreen.Current = new RandomPlayer(seed);
        Player.Instance = new PlayerJourney { spells = [1, 1, 1, 5, 5, 5] };
        // The generator belongs to the player, so it can be seeded only once the player is set.
        Player.Instance.randomGenerator.Reset(seed + 1, null);
        return Fight(EStageType.Journey, 0, seed % 5);
    }

    public static bool Fight(EStageType type, int group, int stage)
    {
        var visit = StageRuntime.Init(type, group, stage, EMapTile.EMPTY);
        return Combat.Start(CombatData.Init(visit)).Play().GetAwaiter().GetResult();
    }
}
