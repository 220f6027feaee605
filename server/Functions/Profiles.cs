namespace MorvellanServer;

static class Profiles
{
    [Function]
    public static object Login(Account account, Arguments arguments)
    {
        if (
            !Version.TryParse(arguments["version"].Text, out var version)
            || version < account.Server.Operator.MinimumVersion
        )
            throw new ServerException(ServerError.OutdatedVersion);
        bool isNewUser = !account.Exists;
        if (isNewUser)
            Create(account);
        Stones.ChargeStones(account);
        foreach (var (id, present) in account.Server.Operator.Presents)
            if (account.Private["presents"][id].MarkOnce())
                PresentBox.Send(account, present);
        account.Private["lastLogin"].Set(Kst.Format(account.Now));
        return new { isNewUser, login = account.Server.SignIns.BeginLogin(account.Id) };
    }

    [Function]
    static object UserInfo(Account account, Arguments arguments) =>
        arguments["tcode"] == null ? Describe(account) : UserInfoFromCode(account, arguments);

    [Function]
    static object UserInfoFromCode(Account account, Arguments arguments) =>
        Describe(Find(account, arguments));

    [Function]
    static object UserInfoGlobal(Account account, Arguments arguments) =>
        Describe(new(account.Server, arguments.Key("tid")));

    /// <summary>The account whose code the call names in "tcode".</summary>
    public static Account Find(Account caller, Arguments arguments) =>
        new(
            caller.Server,
            caller.Database.Tree["codes"][arguments.Whole("tcode", 1, long.MaxValue)].Text
                ?? throw new Refusal(ResultCode.NothingToDo)
        );

    static void Create(Account account)
    {
        // The game names local files after the code, so two servers should not hand out the same.
        long code;
        do code = account.Random.Next(100_000_000, 1_000_000_000);
        while (account.Database.Tree["codes"][code].Exists);
        account.Database.Tree["codes"][code].Set(account.Id);
        account.Node.Set(
            new
            {
                Code = code,
                nickName = $"Wizard{code % 10_000:0000}",
                CreatedAccountDate = Kst.Format(account.Now),
                isNewUser = true,
                NoAds = false,
                exp = 0,
            }
        );
        account.Node["RuneSlots/0/level"].Set(4);
        account.Grant(Goods.From(Economy.Account.Start));
        CreateDocuments(account);
        Periods.RollOver(account);
    }

    static void CreateDocuments(Account account)
    {
        int[] none = [];
        account
            .Document("Rune")
            .Set(
                new
                {
                    runePageVersion = FirstPages.Version,
                    favoriteRunes = none,
                    currentPage = 0,
                    maxPage = 1,
                    runePage0 = new int[RuneSlots.Count],
                }
            );
        account
            .Document("Spell")
            .Set(
                new
                {
                    spellPageVersion = FirstPages.Version,
                    favoriteSpells = none,
                    currentPage = 0,
                    maxPage = 1,
                    spellPage0 = FirstPages.Spells,
                }
            );
        account
            .Document("Ban")
            .Set(
                new Dictionary<string, object>
                {
                    ["banPageVersion"] = FirstPages.Version,
                    ["favoriteSpells"] = none,
                    ["favoriteRelics"] = none,
                    ["currentPage"] = 0,
                    ["maxPage"] = 1,
                    ["banPage0-spells"] = FirstPages.Bans,
                    ["banPage0-relics"] = FirstPages.Bans,
                }
            );
        account
            .Document("Snack")
            .Set(
                new
                {
                    snackList = new { },
                    favoriteSnacks = none,
                    lockedSnacks = none,
                    equippedSnacks = new int[FirstPages.SnackSlots],
                    slotChargeAmount = 0,
                    dailyChargedAmount = 0,
                    lastStandardDayTime = 0,
                }
            );
        BestRuns.Create(account);
    }

    /// <summary>What anybody may know about an account.</summary>
    static object Describe(Account account)
    {
        Refusal.Unless(account.Exists, ResultCode.NothingToDo);
        var (node, season) = (account.Node, account.Season);
        int week = account.Calendar.Week(account.Now);
        return new
        {
            id = account.Id,
            nickName = node["nickName"].Text,
            country = node["country"].Text,
            code = node["Code"].Whole,
            exp = node["exp"].Whole,
            pet = node["PetEquipped"].Text,
            isSupporter = Shop.IsOwned(account, Products.Supporter),
            lupReceived2 = node["lupReceived2"].Value,
            currWeeklyScore = Leaderboards.WeeklyEntry(account, week).Value ?? new JsonObject(),
            prevWeeklyScore = Leaderboards.WeeklyEntry(account, week - 1).Value ?? new JsonObject(),
            seasonId = season.Id,
            seasonData = season.Describe(),
            pastSeasonData = account
                .Seasons.Where(past => past.Id < season.Id)
                .ToDictionary(past => past.Id, past => past.Describe()),
            communicateDate = account.Private["lastLogin"].Text,
        };
    }
}
