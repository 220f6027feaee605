/*
 * Plays the ranking page, the user profiles and the inbox, each over a lobby opened from a test
 * account. Ranks, rivals and notices are put into the account before OpenLobby is called, so the
 * page finds them when it opens. Crowded makes the account with eight rivals that the fuller
 * ranking and profile scenes share. Several scenes call another one first and go on from the
 * screen that it leaves.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class Ranks
{
    /// <summary>
    /// A name's position decides its rival's score, country, pet and extras in Crowded, so
    /// reordering changes the pictures. Rivals.Countries and Goods.Pets need at least as many
    /// entries as there are names.
    /// </summary>
    static readonly string[] names =
    [
        "Owlbright",
        "Inkberry",
        "Slowpoke",
        "Night Heron",
        "Odd Sock",
        "달빛고양이",
        "Marmalade Pocket",
        "Teacup",
    ];

    public static void RanksEmpty(Headless game) =>
        new TestAccount(game).OpenLobby(ELobbyPage.Rank);

    public static void RanksWeekEmpty(Headless game) =>
        new TestAccount(game).OpenLobby(ELobbyPage.Rank, LobbyRank.WeeklyTab);

    public static void RanksAlone(Headless game)
    {
        var account = new TestAccount(game);
        account.Rank(2140);
        account.OpenLobby(ELobbyPage.Rank);
    }

    public static void RanksWeek(Headless game) =>
        Crowded(game).OpenLobby(ELobbyPage.Rank, LobbyRank.WeeklyTab);

    public static void RanksRewards(Headless game)
    {
        RanksWeek(game);
        Open<PopupWeeklyRankReward>(game);
    }

    public static void ProfileOwn(Headless game)
    {
        Crowded(game).OpenLobby();
        Open<PopupUserInfo>(game);
    }

    public static void ProfileOwnEnd(Headless game)
    {
        ProfileOwn(game);
        // The offset is far larger than a page is likely to be, so that the scene need not know
        // the height of the profile.
        Playing.OnScreen<PopupUserInfo>().Single().Find<ScrollArea>()!.Offset = (0, 9999);
        game.Run(.2f);
    }

    public static void ProfileRename(Headless game)
    {
        ProfileOwn(game);
        game.Click(
            Playing.OnScreen<RoundButton>().Single(button => button.Name == "ChangeNickname")
        );
        game.Run(1);
    }

    public static void ProfileOther(Headless game)
    {
        RanksWeek(game);
        // Presses a fixed point where a rival's row is expected, so a change to the page's layout
        // can make it miss.
        game.Click(new Vec2(540, 640));
        game.Run(1);
    }

    public static void InboxNotices(Headless game) =>
        new TestAccount(game).OpenLobby(ELobbyPage.Notice);

    [Idle("urlButtonGO", "No test opens a browser.")]
    public static void InboxLink(Headless game)
    {
        object notice = new
        {
            title = "A letter from the tower",
            message = "The new edition is bound. What is in it stands on our page.",
            url = "https://example.org/news",
            dateTime = "2026-01-05T00:00:00Z",
        };
        // The key in the JSON comes from the name of the variable, so renaming notice would rename
        // the entry as well.
        var content = Json.From(new { notices = new { notice }, presents = new { } })!;
        new TestAccount(
            game,
            operatorFile: TestAccount.WriteOperatorFile(content.ToJsonString())
        ).OpenLobby(ELobbyPage.Notice);
    }

    public static void InboxPresents(Headless game) =>
        new TestAccount(
            game,
            account =>
            {
                long date = WallClock.UtcNow.ToUnixMilliseconds();
                // Adds up the rewards of every track from level 1 to the last into one amount for
                // each kind of goods: amounts of 5 and 10 with the same Id become a single entry
                // of 15. The sum starts from 0L so that it is kept as a long.
                var rewards = Enumerable
                    .Range(1, Economy.LastPassLevel)
                    .SelectMany(level =>
                        Economy.PassTracks.SelectMany(track => Economy.PassReward(2, track, level))
                    )
                    .AggregateBy(goods => goods.Id, 0L, (sum, goods) => sum + goods.Amount)
                    .ToDictionary();
                account.Set(
                    "notices/7",
                    new
                    {
                        date,
                        term = "WeeklyRank",
                        titleTerm = "WeeklyRank_Title",
                        keyAmount = 96,
                    }
                );
                // Dated 1000 milliseconds before the other notice, so that the two have a definite
                // order in time.
                account.Set(
                    "notices/8",
                    new
                    {
                        date = date - 1000,
                        term = "PassEnded",
                        titleTerm = "PassEnded_Title",
                        rewards,
                    }
                );
            }
        ).OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);

    public static void InboxEmpty(Headless game) =>
        new TestAccount(game, account => account.Set("notices", null)).OpenLobby(
            ELobbyPage.Notice,
            LobbyNotice.PresentsTab
        );

    /// <summary>
    /// Makes a rich account with a result of its own and eight rivals, and leaves it to the caller
    /// to open the lobby on the page wanted.
    /// </summary>
    static TestAccount Crowded(Headless game)
    {
        var account = new TestAccount(
            game,
            mine =>
            {
                TestAccount.Rich(mine);
                mine.ClearedLastSeason(38);
                mine.Own("morvellan_noads_1x");
            }
        );
        // Each score is 80,900 below the one before, so the list order is the rank order: the
        // first rival has 52 * 20,000 + 14,320 = 1,054,320 and the eighth 24 * 20,000 + 8,020 =
        // 488,020. Rivals 0, 3 and 6 also have a last season, with 100, 73 and 46, and rivals 0
        // and 4 own the supporter product, so the first shows both.
        foreach (var (i, name) in names.Index())
            account.AddRival(
                name,
                (52 - i * 4) * 20_000 + 14_320 - i * 900,
                difficulty: 6,
                rival =>
                {
                    TestAccount.Rich(rival);
                    rival.Set("country", Rivals.Countries[i]);
                    rival.Set("PetEquipped", Goods.Pets[i]);
                    if (i % 3 == 0)
                        rival.ClearedLastSeason(100 - i * 9);
                    if (i % 4 == 0)
                        rival.Own(Products.Supporter);
                }
            );
        account.Rank(9310, difficulty: 3);
        // This second result has the difficulty of the rivals, 6, while the one before has 3.
        account.Rank(7310, difficulty: 6, gatewayLevel: 12);
        return account;
    }

    /// <summary>
    /// Needs a lobby that is already open, since it only shows the popup and lets it settle.
    /// </summary>
    static void Open<T>(Headless game)
        where T : PopupBase
    {
        ViewManager.Show<T>();
        game.Run(1);
    }
}
