namespace Morvellan.Bench;

/// <summary>
/// Plays whole runs with the sensible policy at each difficulty, and wild ones. No run may log an
/// error, have a map without a way to its boss, or go on for ever. A run that meets a stalemate is
/// given up, and at most one in a hundred may.
/// </summary>
static class Climbs
{
    const int UsualCount = 250,
        MaxSteps = 500;

    /// <summary>
    /// A mode without an outfit is played wildly. The aims are percentages of wins.
    /// </summary>
    sealed record Mode(
        string Name,
        int Difficulty,
        int Gateway,
        Outfit? Outfit,
        int Least = 0,
        int Most = 100
    );

    /// <summary>
    /// Each difficulty is played with an account that has grown on the way there.
    /// </summary>
    static readonly Mode[] modes =
    [
        new("difficulty 0", 0, -1, new(), Least: 95),
        new("difficulty 1", 1, -1, new(), 57, 76),
        new("difficulty 2", 2, -1, new(15, 6, 0), 42, 64),
        new("difficulty 3", 3, -1, new(26, 9, 1), 29, 52),
        new("difficulty 4", 4, -1, new(35, 8, 2), 17, 39),
        new("difficulty 5", 5, -1, new(50, 11, 2), 5, 20),
        new("gateway 1", 6, 1, new(80, 12, 3)),
        new("gateway 50", 6, 50, new(101, 12, 4)),
        new("wild", 0, -1, null),
    ];

    /// <summary>The cost is the health lost, as a share of the maximum.</summary>
    sealed record Fight(int Act, EStageType Type, string Camp, float Cost, int Rounds, bool IsWon);

    sealed record Result(
        bool IsCleared,
        bool IsStalemate,
        int Act,
        EMapEvent End,
        int Moves,
        List<Fight> Fights,
        List<string> Faults
    );

    /// <summary>"--fresh" plays every mode with a new account; "--camps" lists each camp.</summary>
    [Benchmark("climbs", "[--fresh] [--camps] [COUNT [MODE...]]")]
    public static void Run(string[] options)
    {
        int[] numbers = [.. options.Where(option => !option.StartsWith("--")).Select(int.Parse)];
        int count = numbers.FirstOrDefault(UsualCount);
        bool isFresh = options.Contains("--fresh");
        int[] chosen = numbers.Length > 1 ? numbers[1..] : [.. Enumerable.Range(0, modes.Length)];
        var played = chosen
            .Select(index =>
                (
                    modes[index],
                    Worker.Ask<Result[]>("climbs", "worker", $"{index}", $"{count}", $"{isFresh}")
                )
            )
            .ToArray();

        Console.WriteLine(
            "                 won  moves fights   lost in act 1 to 5, of those who came (at its boss)"
        );
        foreach (var (mode, results) in played)
        {
            Report(mode, results.Result, hasAim: !isFresh && count >= UsualCount);
            if (options.Contains("--camps"))
                ReportCamps(results.Result);
        }
    }

    [Benchmark("climbs worker", "MODE COUNT IS_FRESH")]
    public static void Work(string[] options)
    {
        var mode = modes[int.Parse(options[0])];
        if (bool.Parse(options[2]) && mode.Outfit != null)
            mode = mode with { Outfit = new() };
        Worker.Answer(() =>
            Enumerable.Range(0, int.Parse(options[1])).Select(seed => Play(mode, seed))
        );
    }

    static Result Play(Mode mode, int seed)
    {
        var (fights, faults, moves) = (
            new List<Fight>(),
            new List<string>(),
            new int[Map.Acts.Count]
        );
        Log.Written += OnLogged;
        SaveSlot.Requested += OnSaved;
        bool isCleared = false,
            isStalemate = false;
        try
        {
            if (mode.Outfit == null)
                ScreenlessRun.StartWild(seed);
            else
                ScreenlessRun.Start(seed, mode.Difficulty, mode.Gateway, mode.Outfit);
            isCleared = ScreenlessRun.Play().GetAwaiter().GetResult();
            RunEnd.Report(isCleared ? EGameEndType.Win : EGameEndType.Defeat).Wait();
        }
        catch (StalemateException)
        {
            isStalemate = true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        Log.Written -= OnLogged;
        SaveSlot.Requested -= OnSaved;
        return new(
            isCleared,
            isStalemate,
            TileLoop.Act,
            MapData.Current?.CurrTileEvent ?? 0,
            moves.Sum(),
            fights,
            faults
        );

        void OnLogged(LogLine line)
        {
            if (line.Level >= LogLevel.Error)
                faults.Add($"seed {seed}: {string.Join('\n', line.Message.Split('\n').Take(4))}");
        }

        void OnSaved()
        {
            if (MapData.Current is not { } map)
                return;
            moves[map.Act] = map.StepCount;
            if (map.StepCount > MaxSteps)
                throw new TimeoutException("The run has no end.");
            if (map.StepCount == 0 && map.GetStepsToBoss().ContainsValue(-1))
                throw new InvalidDataException("A tile has no way to the boss.");
            if (CombatData.Instance is { IsDecided: true, isSavedEnd: false } fight)
                fights.Add(Record(fight));
        }
    }

    static Fight Record(CombatData fight)
    {
        var visit = fight.stageRuntime!;
        var stage = StageManager.GetStage(visit.StageType, visit.StageGroupId, visit.StageId)!;
        return new(
            TileLoop.Act,
            visit.BattleType,
            $"{visit.StageGroupId}.{visit.StageId} {string.Join(" + ", stage.Enemies.Select(enemy => enemy.MonsterKey))}",
            (fight.startHealth - Player.Health) / (float)Player.HealthMax,
            fight.roundCounter,
            !Player.IsDead()
        );
    }

    static void Report(Mode mode, Result[] runs, bool hasAim)
    {
        double won = Percent(runs, run => run.IsCleared);
        bool isMet = !hasAim || won >= mode.Least && won <= mode.Most;
        var losses =
            from act in Enumerable.Range(0, Map.Acts.Count)
            let came = Array.FindAll(runs, run => Math.Max(run.Act, 0) >= act)
            let lost = Percent(came, run => !run.IsCleared && Math.Max(run.Act, 0) == act)
            let atBoss = Percent(
                came,
                run => run is { IsCleared: false, End: EMapEvent.BOSS } && run.Act == act
            )
            select came.Length == 0 ? "" : $"{lost, 4:0} % ({atBoss, 2:0})";
        Console.WriteLine(
            $"{mode.Name, -14}{won, 4:0} % {runs.Average(run => run.Moves), 6:0} {runs.Average(run => run.Fights.Count), 6:0} "
                + string.Concat(losses)
                + (isMet ? "" : $"  MISSED ({mode.Least} to {mode.Most} %)")
        );
        string[] faults = [.. runs.SelectMany(run => run.Faults)];
        foreach (string fault in faults.Take(5))
            Console.WriteLine(fault);
        Aims.Require(isMet && faults.Length == 0);
        if (Percent(runs, run => run.IsStalemate) is > 0 and var stalemates)
            Aims.AtMost("  given up, stuck", stalemates, "%", 1);
    }

    static void ReportCamps(Result[] runs)
    {
        Console.WriteLine("  act type          fought  lost   cost rounds  camp");
        var camps = runs.SelectMany(run => run.Fights)
            .GroupBy(fight => (fight.Act, fight.Type, fight.Camp));
        foreach (var camp in camps.OrderBy(camp => camp.Key))
            Console.WriteLine(
                $"{camp.Key.Act + 1, 5} {camp.Key.Type, -14}{camp.Count(), 6}{Percent([.. camp], fight => !fight.IsWon), 4:0} %"
                    + $"{100 * camp.Average(fight => fight.Cost), 5:0} %{camp.Average(fight => fight.Rounds), 7:0.0}  {camp.Key.Camp}"
            );
    }

    static double Percent<T>(T[] all, Func<T, bool> counts) =>
        100.0 * all.Count(counts) / all.Length;
}
