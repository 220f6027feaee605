using System.Text.Json;
using System.Text.Json.Nodes;

namespace Morvellan.Bench;

/// <summary>
/// Plays whole runs in every <see cref="ClimbMode"/>. No run may log an error, have a map without a
/// way to its boss, or go on for ever. A run that meets a stalemate is given up, and at most one in a
/// hundred may.
/// </summary>
static class Climbs
{
    const int UsualCount = 300,
        RunsPerWorker = 50,
        MaxSteps = 500;

    /// <summary>
    /// The damage is a share of the maximum health, and at most 1: some players pay for spells until
    /// their maximum is 1, and then lose many times as much.
    /// </summary>
    public sealed record Fight(
        int Act,
        EStageType Type,
        string Camp,
        float Damage,
        int Rounds,
        bool IsWon
    );

    public sealed record Result(
        bool IsCleared,
        bool IsStalemate,
        int Act,
        EMapEvent End,
        int Moves,
        List<Fight> Fights,
        List<string> Faults
    );

    /// <summary>
    /// "plain" or "plain-1" chooses what is played. "--fresh" plays it with a new account, and
    /// "--camps" lists each camp.
    /// </summary>
    [Benchmark("climbs", "[--fresh] [--camps] [COUNT] [PLAYER[-DIFFICULTY]...]")]
    public static void Run(string[] options)
    {
        bool isFresh = options.Contains("--fresh");
        int count = options
            .Where(option => char.IsDigit(option[0]))
            .Select(int.Parse)
            .FirstOrDefault(UsualCount);
        string[] names = [.. options.Where(option => char.IsLetter(option[0]))];
        var played = ClimbMode
            .All.Where(mode => names.Length == 0 || names.Any(mode.Name.StartsWith))
            .Select(mode => (mode, Play(mode, (int)(count * mode.Share), isFresh)))
            .ToArray();

        var report = new ClimbReport(hasAims: !isFresh && count >= UsualCount);
        foreach (var (mode, results) in played)
        {
            report.Print(mode, results.Result);
            if (options.Contains("--camps"))
                ClimbReport.PrintCamps(results.Result);
        }
    }

    static async Task<Result[]> Play(ClimbMode mode, int count, bool isFresh)
    {
        var parts =
            from first in Enumerable.Range(0, count).Where(seed => seed % RunsPerWorker == 0)
            let part = Math.Min(RunsPerWorker, count - first)
            select Worker.Ask<Result[]>(
                "climbs",
                "worker",
                mode.Name,
                $"{first}",
                $"{part}",
                $"{isFresh}"
            );
        return [.. (await Task.WhenAll(parts)).SelectMany(results => results)];
    }

    [Benchmark("climbs worker", "MODE FIRST_SEED COUNT IS_FRESH")]
    public static void Work(string[] options)
    {
        var mode = Array.Find(ClimbMode.All, mode => mode.Name == options[0])!;
        if (bool.Parse(options[3]))
            mode = mode with { Outfit = new() };
        ClientData.RemoteSettings = ReadSettings();
        Worker.Answer(() =>
            Enumerable
                .Range(int.Parse(options[1]), int.Parse(options[2]))
                .Select(seed => Play(mode, seed))
        );
    }

    /// <summary>The operator's settings adjust difficulty 1.</summary>
    static RemoteSettings ReadSettings() =>
        JsonNode.Parse(File.ReadAllText(Assets.Path("server/operator.json")))!["nodes"]!
            ["GlobalSettings"]
            .Deserialize<RemoteSettings>(MorvellanJson.Options)!;

    static Result Play(ClimbMode mode, int seed)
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
            mode.Start(seed);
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
            // An imagined fight has no map.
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
            Math.Min(1, CombatData.LostHealth / (float)Player.HealthMax),
            fight.roundCounter,
            !Player.IsDead()
        );
    }
}
