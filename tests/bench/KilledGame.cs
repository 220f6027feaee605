using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Morvellan.Bench;

/// <summary>
/// The process that <see cref="Kills"/> kills. It plays the game's scene to the end of one run, and
/// reports on its output what it loads, saves and passes, when it acts, and where it is.
/// </summary>
static class KilledGame
{
    public const string NoRun = "none";
    public const int FaultCode = 3;

    const string Ended = "ended",
        Erased = "erased";

    /// <summary>The flags in which an interrupted run may differ.</summary>
    static readonly string[] ignoredFlags = ["LoadCount", "DueClearWithoutSave"];

    static readonly EAchievement[] endAchievements =
    [
        EAchievement.GameClear,
        EAchievement.GameOver,
    ];

    static readonly TextWriter output = new StreamWriter(Console.OpenStandardOutput())
    {
        AutoFlush = true,
    };

    static string RunHash =>
        Hash(
            MorvellanJson.Write(JourneyDataPart1.New(true))
                + MorvellanJson.Write(JourneyDataPart2.New(true))
        );

    static string Place =>
        Playing.OnScreen<GameEndView>().Any() ? "end"
        : TopView.IsInteractionBlocked && SaveSlot.Current?.IsValid() == true ? "payment"
        : GameOverView.WhileReviving ? "revive"
        : Playing.OnScreen<PopupReward>().Any() ? "reward"
        : MapData.Current switch
        {
            null => "intro",
            { EventCount: 0 } or { PrevTileEvent: EMapEvent.BOSS } => "act",
            { CurrTileEvent: EMapEvent.BATTLE or EMapEvent.ELITE or EMapEvent.BOSS } => "fight",
            { CurrTileEvent: EMapEvent.SPECIAL } => "event",
            { CurrTileEvent: EMapEvent.LAKE } => "lake",
            { CurrTileEvent: EMapEvent.SHOP } => "shop",
            _ => "map",
        };

    [Benchmark("kills game", "FOLDER SEED")]
    public static void Run(string[] options)
    {
        int seed = int.Parse(options[1]);
        Isolate(options[0]);
        // Every fourth run stays as weak as a real one, and is lost.
        SaveSlot.Requested += () =>
        {
            if (seed % 4 != 0 && SaveSlot.Current!.SaveVersion == "")
                PlayedRun.Strengthen();
        };
        var game = new Headless(270, 480);
        var player = new PlayedRun(game, seed) { SpendsStones = true };
        string loaded = Load(SaveSlot.Current!);
        output.WriteLine($"loads {loaded}");
        if (loaded != Erased)
        {
            Report(game, player);
            if (loaded == NoRun)
            {
                // A new user's run begins anew until it has a map, which would look like a loss.
                ClientData.SetIsNewUser(false);
                FirebaseApp.GetAppInstance().WaitForAnswers(TimeSpan.FromSeconds(30));
                PlayManager.ResetAndEnterGame(seed % 6, -1, isFirst: false);
            }
            player.PlayUntil(() => PlayManager.IsInGame);
            player.PlayToLobby();
        }
        // Signing in again leaves only what the server has stored.
        game.WaitInRealTime(AccountSession.Login(FirebaseAuth.ELoginType.Anonymous));
        Pass("account", AccountBalances(difficulty: seed % 6));
    }

    static string AccountBalances(int difficulty) =>
        string.Join(
            '\n',
            [
                $"exp {ClientData.Exp}, runs {ClientData.CombatCount}, records {PlayRecordManager.LoadRecord().Count}",
                $"scores {string.Join(' ', ClientData.MyUserData.CurrentSeason!.scoreData.scores)}",
                .. ClientData.resourceIds.Select(id =>
                    $"{id} {ClientData.GetLongResource(id) - BossBoxPrizes(id, difficulty)}"
                ),
                .. endAchievements.Select(it => $"{it} {AchievementManager.GetAchievement(it)}"),
            ]
        );

    /// <summary>
    /// The server draws other prizes for each twin, so they are taken off the balances.
    /// </summary>
    static int BossBoxPrizes(string goods, int difficulty)
    {
        var table = MorvellanServer.BossBoxTable.Shipped;
        return BossBox
            .Won.Select(
                (slot, step) =>
                    table.Prizes[slot].Goods == goods
                        ? table.Amount(table.Prizes[slot], step, difficulty, 0)
                        : 0
            )
            .Sum();
    }

    static void Isolate(string folder)
    {
        UserFolder.Path = folder;
        WallClock.Provider = new StoppedClock();
        Console.SetOut(TextWriter.Null);
        AppDomain.CurrentDomain.UnhandledException += (_, fault) =>
            Log.Exception((Exception)fault.ExceptionObject);
        Log.Written += line =>
        {
            if (line.Level > LogLevel.Info)
                Environment.Exit(FaultCode);
        };
    }

    static string Load(SaveSlot slot)
    {
        if (!slot.IsValid())
            return slot.SaveVersion == "" ? NoRun : Erased;
        slot.LoadGame();
        string state = slot.PendingEnd == null ? RunHash : Ended;
        Player.Clear();
        return state;
    }

    static void Report(Headless game, PlayedRun player)
    {
        string place = "";
        SaveSlot.Requested += () =>
        {
            output.WriteLine($"saves {RunHash}");
            output.WriteLine($"at {Place}");
        };
        foreach (var ending in PlayedRun.Screen.Views.OfType<GameEndView>())
            ending.ShowStarted += () => output.WriteLine($"saves {Ended}\nsaves {Erased}");
        game.Stepped += () =>
        {
            if (place == (place = Place))
                return;
            if (place == "end")
                PassRun("end", null);
            output.WriteLine($"at {place}");
        };
        player.Acting += () =>
        {
            // The frames run far faster than real time, and no person is quicker than the disk.
            ClientData.FinishSaving();
            output.WriteLine("acts");
            if (MapView.Instance is { IsChoosing: true })
                PassRun(
                    $"{TileLoop.GetCurrentLocation()}-{MapData.Current!.CurrIdx}-{MapData.Current.Fog}-{Player.GetFlagValue("ReviveCount")}",
                    JourneyDataPart2.New(true)
                );
        };
    }

    static void PassRun(string milestone, JourneyDataPart2? world)
    {
        var run = JsonNode.Parse(MorvellanJson.Write(Player.Instance))!;
        foreach (string flag in ignoredFlags)
            run["flags"]!.AsObject().Remove(flag);
        Pass(milestone, $"{run}\n{JsonNode.Parse(MorvellanJson.Write(world))}");
    }

    /// <summary>Also keeps the state as a file, so that a difference can be examined.</summary>
    static void Pass(string milestone, string state)
    {
        File.WriteAllText(Path.Combine(UserFolder.Path, $"{milestone}.json"), state);
        output.WriteLine($"passes {milestone} {Hash(state)}");
    }

    static string Hash(string text) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    sealed class StoppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(2026, 6, 17, 12, 0, 0, TimeSpan.Zero);

        public override long GetTimestamp() => 0;
    }
}
