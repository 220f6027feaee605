namespace Morvellan.Bench;

/// <summary>
/// The runs a day, and how often a turn ends too early, which makes a learner lose more.
/// </summary>
sealed record Habit(string Name, int Runs, float Haste);

/// <summary>
/// Lets players live through half a year on a real server. Their progress and whatever grows must
/// stay within the aims, and no call may be refused.
/// </summary>
static class Months
{
    /// <summary>A line of the report, with the least and the most for each habit.</summary>
    sealed record Row(string Name, Func<HalfYear, double> Of, params (int Least, int Most)[] Aims);

    static readonly Habit[] habits =
    [
        new("learner", 1, .3f),
        new("steady", 1, 0),
        new("two runs", 2, 0),
    ];

    static readonly Row[] rows =
    [
        .. OnDays(
            "level",
            on => on.Level,
            [(40, 80), (55, 100), (80, 140)],
            [(130, 220), (150, 250), (220, 350)]
        ),
        .. OnDays(
            "best clear",
            on => on.BestClear,
            [(2, 15), (3, 25), (4, 40)],
            [(5, 105), (9, 105), (11, 105)]
        ),
        .. OnDays(
            "keys earned",
            on => on.KeysEarned,
            [(5_000, 13_000), (6_000, 16_000), (9_000, 24_000)],
            [(30_000, 65_000), (35_000, 75_000), (50_000, 110_000)]
        ),
        .. OnDays(
            "ashes earned",
            on => on.AshesEarned,
            [(600, 2_400), (1_000, 3_500), (2_000, 7_000)],
            [(7_000, 18_000), (9_000, 24_000), (16_000, 45_000)]
        ),
        .. OnDays(
            "Epic and better runes",
            on => on.EpicRunes + on.LegendaryRunes,
            [(3, 15)],
            [(12, 60)]
        ),
        .. OnDays("rune slots", on => on.RuneSlots, [(6, 12)], [(7, 12)]),
        .. OnDays("snack slots", on => on.SnackSlots, [(3, 6)], [(5, 6)]),
        new(
            $"keys unspent, day {HalfYear.Days}",
            half => half.On(HalfYear.Days).KeysLeft,
            (0, 10_000)
        ),
        new("first rune, day", half => half.FirstRune, (1, 1)),
        new("first fusion, day", half => half.FirstFusion, (1, 7)),
        // Luck spreads learners from day 23 to 93, half of them up to day 55.
        new("first Epic fusion, day", half => half.FirstEpicFusion, (1, 95), (1, 75), (1, 75)),
        new("slowest pass, days of 42", half => half.PassFinished.Max(), (8, 35)),
        new("runs refused", half => half.RefusedRuns, (0, 0)),
        new("user's folder, MB", half => half.FolderMegabytes, (0, 8)),
        // The logs of a whole season are kept.
        new("server's data, MB", half => half.ServerMegabytes, (0, 2)),
        new(
            "memory gained, MB",
            half => half.On(HalfYear.Days).MegabytesInUse - half.On(30).MegabytesInUse,
            (-50, 10)
        ),
        new("processor time a run, ms", half => half.MillisecondsPerRun, (0, 2_000)),
    ];

    /// <summary>
    /// Plays so many accounts of each habit, and reports their medians. "--levels" lists the wins
    /// and runs at each difficulty. As in the best clear, 6 stands for the first gateway level.
    /// </summary>
    [Benchmark("months", "[--levels] [ACCOUNTS]")]
    public static void Run(string[] options)
    {
        int count = options
            .Where(option => !option.StartsWith("--"))
            .Select(int.Parse)
            .FirstOrDefault(3);
        var workers = habits
            .Select(
                (_, habit) =>
                    Enumerable
                        .Range(1, count)
                        .Select(seed =>
                            Worker.Ask<HalfYear>("months", "worker", $"{habit}", $"{seed}")
                        )
            )
            .Select(started => started.ToArray())
            .ToArray();
        HalfYear[][] halves = Array.ConvertAll(workers, started => Task.WhenAll(started).Result);

        Console.WriteLine($"{"", -28}{string.Concat(habits.Select(habit => $"{habit.Name, 10}"))}");
        foreach (var row in rows)
            Report(row, halves);
        if (options.Contains("--levels"))
            foreach (var half in halves.SelectMany(half => half))
                Console.WriteLine(
                    string.Join(
                        ", ",
                        half.Runs.Select(level =>
                            $"{level.Key}: {half.Wins[level.Key]}/{level.Value}"
                        )
                    )
                );
        string[] faults = [.. halves.SelectMany(half => half).SelectMany(half => half.Faults)];
        foreach (string fault in faults.Take(5))
            Console.WriteLine(fault);
        Aims.Require(faults.Length == 0);
    }

    [Benchmark("months worker", "HABIT SEED")]
    public static void Work(string[] options) =>
        Worker.Answer(() => HalfYear.Play(habits[int.Parse(options[0])], int.Parse(options[1])));

    /// <summary>A pair of lines, for the end of the first month and of the last.</summary>
    static Row[] OnDays(
        string name,
        Func<Standing, double> of,
        (int, int)[] early,
        (int, int)[] late
    ) =>
        [
            new($"{name}, day 30", half => of(half.On(30)), early),
            new($"{name}, day {HalfYear.Days}", half => of(half.On(HalfYear.Days)), late),
        ];

    static void Report(Row row, HalfYear[][] halves)
    {
        double[] medians =
        [
            .. halves.Select(half => half.Select(row.Of).Order().ElementAt(half.Length / 2)),
        ];
        // One aim holds for all habits.
        var missed = medians
            .Select(
                (median, habit) => (median, aim: row.Aims[Math.Min(habit, row.Aims.Length - 1)])
            )
            .Where(it => it.median < it.aim.Least || it.median > it.aim.Most)
            .Select(it => $"  MISSED ({it.aim.Least:N0} to {it.aim.Most:N0})")
            .ToArray();
        Console.WriteLine(
            $"{row.Name, -28}{string.Concat(medians.Select(median => $"{median, 10:#,0.#}"))}{string.Concat(missed)}"
        );
        Aims.Require(missed.Length == 0);
    }
}
