namespace MorvellanServer;

/// <summary>
/// Turns days, weeks, passes and seasons over when they are first asked for. An account remembers
/// the latest period that it was paid for, so a clock that is set back a little pays nothing twice.
/// </summary>
static class Periods
{
    /// <summary>
    /// A weekly board stays for so many turns of the week, since a clock that jumps ahead makes only
    /// one or two.
    /// </summary>
    const int TurnsOfBoards = 3;

    /// <summary>The steps that one batch of requests takes to remove old boards.</summary>
    const int StepsPerBatch = 10;

    /// <summary>
    /// Holds what is being removed, and how far that has come. Everybody would wait for the removal of
    /// a large board or of many logs, so each batch of requests takes a few steps.
    /// </summary>
    public const string Removals = "periods/removals";

    /// <summary>Keeps the global nodes in step with the clock.</summary>
    public static void Publish(AccountServer server)
    {
        var tree = server.Database.Tree;
        var (globals, removals) = (tree["GlobalVariables"], tree[Removals]);
        int week = server.Calendar.Week(server.Now);
        if (globals["WeeklyRank/CurrId"].Value.Whole != week)
        {
            globals["WeeklyRank"].Set(new { CurrId = week, PrevId = week - 1 });
            globals["Season"].Set(server.Calendar.Season(server.Now));
            if (tree["periods/weeks"].Remember($"{week}", TurnsOfBoards) is { } earlier)
                removals["weeks"].Set(new { next = 0, end = int.Parse(earlier) });
        }
        if (removals.FirstKey == null)
            return;
        RemoveWeeks(server, removals["weeks"]);
        RunArchive.DeleteSome(server);
    }

    static void RemoveWeeks(AccountServer server, TreeNode weeks)
    {
        if (weeks.Value is not { } range)
            return;
        // A clock that was set back can bring a week of the range back.
        long next = range["next"].Whole ?? 0,
            end = Math.Min(range["end"].Whole ?? 0, server.Calendar.Week(server.Now) - 1);
        for (int steps = 0; steps < StepsPerBatch && next < end; steps++)
            while (next < end && !Leaderboards.RemoveWeek(server, next))
                next++;
        weeks.Set(next < range["end"].Whole ? new { next, end = range["end"].Whole } : null);
    }

    public static void RollOver(Account account)
    {
        var (calendar, now, seen) = (account.Calendar, account.Now, account.Private["periods"]);
        long halfDay = calendar.HalfDay(now);
        if (seen["current"].Value.Whole == halfDay)
            return;
        seen["current"].Set(halfDay);

        BringBackMarks(account);
        account.Season.Create();
        long? lastSeason = seen["season"].Value.Whole;
        if (seen["season"].Raise(account.Season.Id) && lastSeason is { } last)
            RunArchive.DeleteBefore(account, last);
        long climbed = account.Balance("climbingPass");
        if (climbed > 0 && climbed < account.Season.Id)
            PresentBox.Send(
                account,
                "SeasonEnded",
                new ClimbingCoupons(account, (int)climbed).SpendAll()
            );
        account.Pass.Create();
        if (seen["pass"].Value.Whole is { } ended && ended != calendar.Pass(now))
            PresentBox.Send(account, "PassEnded", new PassRecord(account, (int)ended).TakeAll());
        seen["pass"].Set(calendar.Pass(now));
        if (seen["sales"].Raise(calendar.Pass(now)))
            Sales.AllowAgain(account);

        var quests = new QuestLog(account);
        if (seen["week"].Raise(calendar.Week(now)))
            PresentBox.Send(account, "WeeklyQuests", quests.BeginWeek());
        Leaderboards.PayPastWeek(account);

        long? paidHalfDay = seen["halfDay"].Value.Whole;
        if (seen["halfDay"].Raise(halfDay))
            quests.Add(
                (halfDay - paidHalfDay) * Economy.Quests.PerHalfDay ?? Economy.Quests.Places
            );
        if (seen["day"].Raise(calendar.Day(now)))
            BeginDay(account);
    }

    /// <summary>
    /// Moves what was marked by a clock more than a day ahead to now. It would hold until then.
    /// </summary>
    static void BringBackMarks(Account account)
    {
        var (calendar, now, seen) = (account.Calendar, account.Now, account.Private["periods"]);
        var (latest, snacks) = (now.AddDays(1), account.Document("Snack"));
        Check(seen["season"], time => calendar.Season(time));
        Check(seen["pass"], time => calendar.Pass(time));
        Check(seen["sales"], time => calendar.Pass(time));
        Check(seen["week"], time => calendar.Week(time));
        Check(seen["halfDay"], calendar.HalfDay);
        Check(seen["day"], calendar.Day);
        Check(account.Node[Goods.PathOf("climbingPass")!], time => calendar.Season(time));
        Check(account.Node["CouponFailState/nextRetryTime"], Kst.ToUnixMilliseconds);
        foreach (string track in Economy.PassTracks.Skip(1))
            if (Kst.Parse(account.Node[Goods.PathOf(track + "Pass")!].Text) > latest)
                account.Node[Goods.PathOf(track + "Pass")!].Set(Kst.Format(now));
        if (snacks["lastStandardDayTime"].Whole > latest.ToUnixMilliseconds())
            snacks.Merge("lastStandardDayTime", now.ToUnixMilliseconds());

        void Check(TreeNode mark, Func<DateTime, long> at)
        {
            if (mark.Value.Whole > at(latest))
                mark.Set(at(now));
        }
    }

    static void BeginDay(Account account)
    {
        foreach (var (goods, amount) in Economy.Account.ToppedUpDaily)
            account.Grant(goods, Math.Max(0, amount - account.Balance(goods)));
        PresentBox.Send(account, "DailyAttend", Goods.From(Economy.Account.DailyGift));
        DailyOffers.Renew(account);
        DailyBoxes.Renew(account);
        var lastOpenDay = account.Node["LoginDays/Count"];
        lastOpenDay.Set(Math.Min(TrackTable.LoginDays - 1, lastOpenDay.Value.Whole + 1 ?? 0));
    }

    /// <summary>Every call rolls the account over first, so nothing is left to do here.</summary>
    [Function]
    static void UpdateDailyInfos() { }
}
