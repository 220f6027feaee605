namespace MorvellanServer;

/// <summary>
/// What a run earns. The client's reports are checked for range only. A run is known by its
/// "saveKey", so a report that is repeated pays once.
/// </summary>
static class Runs
{
    public const int Gateway = 6,
        MaxGatewayLevel = 100,
        Acts = 5;
    const int MaxExp = 500_000;

    /// <summary>The season's counts, in the order of the ways in which a run can end.</summary>
    static readonly string[] counts = ["winCount", "loseCount", "withdrawCount"];

    public static TreeNode RunOf(Account account, Arguments arguments)
    {
        string saveKey = arguments.Key("saveKey");
        var run = account.Private["runs"][saveKey];
        if (!run.Exists)
            RunArchive.MakeRoom(account, saveKey);
        return run;
    }

    /// <summary>
    /// Answers with the account's experience, and with whether the run was known already.
    /// </summary>
    [Function]
    static object EndGameProcess(Account account, Arguments arguments)
    {
        var run = RunOf(account, arguments);
        int endType = arguments.Int("gameEndType", 0, counts.Length - 1),
            exp = arguments.Int("exp", 0, MaxExp);
        var (difficulty, gatewayLevel) = LevelOf(arguments);
        bool isRepeat = !run["isEnded"].MarkOnce();
        if (!isRepeat)
        {
            run["exp"].Set(exp);
            run["payments"].Set(null);
            account.AddExp(exp);
            var play = account.Season.Play;
            play.Merge(counts[endType], (play[counts[endType]].Whole ?? 0) + 1);
            if (endType == 0)
            {
                RecordClear(account.Season, difficulty, gatewayLevel);
                account.Coupons.HandOut();
            }
            if (exp > 0)
                PayFirstRuns(account);
        }
        return new { exp = account.Node["exp"].Whole, isRepeat };
    }

    /// <summary>
    /// Grants the experience of an ended run again, for 1, 2, 4… tickets. The price tells the uses
    /// apart, so a repeated call pays nothing more.
    /// </summary>
    [Function]
    static void UseExpTicket(Account account, Arguments arguments)
    {
        var run = RunOf(account, arguments);
        int exp = arguments.Int("exp", 1, MaxExp),
            tickets = arguments.Int("ticketUsed", 1, int.MaxValue);
        long due = Math.Max(1, 2 * run["lastTickets"].Whole);
        Refusal.Unless(
            exp == run["exp"].Whole && int.IsPow2(tickets) && tickets <= due,
            ResultCode.InvalidArgument
        );
        if (!run["lastTickets"].Raise(tickets))
            return;
        account.Pay("expBoosterTicket", tickets);
        account.AddExp(exp);
    }

    [Function]
    static void KillBossProcess(Account account, Arguments arguments)
    {
        int act = arguments.Int("bossAct", 1, Acts);
        var (difficulty, gatewayLevel) = LevelOf(arguments);
        var ashes = RunOf(account, arguments)["bosses"][act]["ashes"];
        if (!ashes.Exists)
            ashes.Set(Economy.BossAshes(act, difficulty, gatewayLevel));
        account.Private["highestBossAct"].Raise(act);
    }

    /// <summary>A repeated call pays nothing more and gives the same answer.</summary>
    [Function]
    static object GetBossAshesReward(Account account, Arguments arguments)
    {
        var bosses = RunOf(account, arguments)["bosses"];
        Refusal.Unless(bosses.Exists, ResultCode.NothingToDo);
        List<long> fromBoss = [];
        foreach (var (act, _) in bosses.Value.Members)
        {
            fromBoss.Add(bosses[act]["ashes"].Whole);
            if (bosses[act]["isPaid"].MarkOnce())
                account.Grant(Goods.BossAsh, fromBoss[^1]);
        }
        return new { fromBoss };
    }

    /// <summary>The gateway level is 0 for a challenge run.</summary>
    public static (int Difficulty, int GatewayLevel) LevelOf(Arguments arguments)
    {
        int difficulty = arguments.Int("difficulty", 0, Gateway);
        int level = arguments.Int("gatewayLevel", -1, difficulty == Gateway ? MaxGatewayLevel : 0);
        return (difficulty, Math.Max(0, level));
    }

    static void RecordClear(SeasonRecord season, int difficulty, int gatewayLevel)
    {
        if (difficulty == 0)
            season.Clears.Merge("isClearedEasyMode", true);
        int level = gatewayLevel > 0 ? 100 + gatewayLevel : difficulty;
        season.Clears.Merge("highestClearedDifficulty", Math.Max(season.ClearLevel, level));
    }

    static void PayFirstRuns(Account account)
    {
        long number = account.Private["runsWithExp"].Add(1);
        if (number <= Economy.Account.FirstRuns.Length)
            account.Grant(Economy.Account.FirstRuns[number - 1], 1);
    }
}
