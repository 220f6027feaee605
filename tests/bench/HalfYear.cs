using Microsoft.Extensions.Time.Testing;
using MorvellanServer;

namespace Morvellan.Bench;

/// <summary>How far an account has come by the end of a day.</summary>
sealed record Standing(
    int Day,
    int Level,
    int BestClear,
    long KeysEarned,
    long AshesEarned,
    int EpicRunes,
    int LegendaryRunes,
    int RuneSlots,
    int SnackSlots,
    long KeysLeft,
    double MegabytesInUse
);

/// <summary>What half a year of one player has led to. Days count from 1.</summary>
sealed class HalfYear
{
    public const int Days = 180;
    const int EpicRank = 3,
        DaysPerPass = 42;
    const double Megabyte = 1 << 20;

    /// <summary>The evening of the day on which a pass begins.</summary>
    static readonly DateTimeOffset start = new(2026, 1, 5, 10, 0, 0, TimeSpan.Zero);

    public readonly List<Standing> Standings = [];

    /// <summary>The day of each whole pass on which its last level was reached.</summary>
    public readonly List<int> PassFinished = [];

    /// <summary>The runs and wins at each level: the difficulties, then 5 + the gateway level.</summary>
    public readonly SortedDictionary<int, int> Runs = [],
        Wins = [];
    public readonly List<string> Faults = [];
    public int FirstRune,
        FirstFusion,
        FirstEpicFusion,
        RefusedRuns;
    public double FolderMegabytes,
        ServerMegabytes,
        MillisecondsPerRun;

    int today;
    long keysEarned,
        ashesEarned;

    public Standing On(int day) => Standings.Single(standing => standing.Day == day);

    /// <summary>Lives through the days on a server in memory.</summary>
    public static HalfYear Play(Habit habit, int seed)
    {
        using var folder = new TemporaryUserFolder();
        var clock = new FakeTimeProvider(start);
        WallClock.Provider = clock;
        MorvellanCoreUtil.SharedRandom = new(seed);
        ICombatScreen.Current = new SensibleFighter(haste: habit.Haste);
        Analytics.enable = true;
        using var log = new LogBook();
        var game = new Headless();
        game.Stepped += ClientData.Tick;
        var account = new TestAccount(game, seed: seed);
        var player = new DailyPlayer(clock);
        var half = new HalfYear();
        half.Follow(player);

        for (half.today = 1; half.today <= Days; half.today++)
        {
            clock.SetUtcNow(start.AddDays(half.today - 1));
            account.SignIn();
            SaveSlot.LoadSlots();
            var playing = player.PlayDay(habit.Runs);
            while (!playing.IsCompleted)
                game.Step();
            playing.GetAwaiter().GetResult();
            half.EndDay();
        }
        ClientData.FinishSaving();
        half.RefusedRuns = player.RefusedRuns;
        half.FolderMegabytes =
            new DirectoryInfo(UserFolder.Path)
                .GetFiles("*", SearchOption.AllDirectories)
                .Sum(file => file.Length) / Megabyte;
        half.ServerMegabytes =
            account.Server.Measure().GetAwaiter().GetResult().Values.Sum() / Megabyte;
        half.MillisecondsPerRun =
            Environment.CpuUsage.TotalTime.TotalMilliseconds / half.Runs.Values.Sum();
        return half;
    }

    void Follow(DailyPlayer player)
    {
        Log.Written += line =>
        {
            if (line.Level > LogLevel.Info)
                Faults.Add($"day {today}: {string.Join('\n', line.Message.Split('\n').Take(4))}");
        };
        ClientData.OnChangedGoods += (id, before, now) =>
        {
            long gain = Math.Max(0, now - before);
            if (id == Goods.Key)
                keysEarned += gain;
            else if (id == Goods.BossAsh)
                ashesEarned += gain;
        };
        AccountKeeper.Fused += rank =>
        {
            SetOnce(ref FirstFusion);
            if (rank == EpicRank)
                SetOnce(ref FirstEpicFusion);
        };
        player.Played += (level, isWon) =>
        {
            Runs[level] = Runs.GetValueOrDefault(level) + 1;
            Wins[level] = Wins.GetValueOrDefault(level) + (isWon ? 1 : 0);
        };
    }

    void EndDay()
    {
        if (ClientData.runes.Count > 0)
            SetOnce(ref FirstRune);
        var (pass, day) = Math.DivRem(today - 1, DaysPerPass);
        bool isFinished = ClientData.GetPlayPassLevel() >= Economy.LastPassLevel;
        if (PassFinished.Count == pass && (isFinished || day == DaysPerPass - 1))
            PassFinished.Add(isFinished ? day + 1 : int.MaxValue);
        if (today % 30 == 0)
            Standings.Add(Stand());
    }

    void SetOnce(ref int firstDay) => firstDay = firstDay == 0 ? today : firstDay;

    Standing Stand() =>
        new(
            today,
            ClientData.Level,
            (int)ClientData.GetLastClearedLevelSinceSeason2(allSeason: true),
            keysEarned,
            ashesEarned,
            CountRunes(EpicRank),
            CountRunes(EpicRank + 1),
            Enumerable
                .Range(0, RuneSlots.Count)
                .Count(slot => ClientData.GetRuneSlotRank(slot) > RuneSlots.Locked),
            SnackSlots.Progress(ClientData.globalUserData.userSnackData.slotChargeAmount).Open,
            ClientData.KeysTotalAmount,
            GC.GetTotalMemory(forceFullCollection: true) / Megabyte
        );

    static int CountRunes(int rank) =>
        ClientData.runes.Values.Sum(copies => copies.GetValueOrDefault(rank));
}
