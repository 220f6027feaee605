using System.Text.RegularExpressions;
using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>
/// Moves the clock over a day, a week, a pass, a season and a year, with the game closed or with
/// the page open. The player has left something of every kind unclaimed.
/// </summary>
public sealed class PassingTimeTests : ScreenTest
{
    const int Week = 7,
        Pass = 6 * Week,
        Season = 24 * Week;

    readonly TestAccount account;

    public PassingTimeTests()
    {
        account = new(game);
        // Two hours into the Monday on which a pass and a season begin.
        FreshStateAttribute.Time.SetUtcNow(FirebaseApp.Calendar.SeasonStart(3).AddHours(2));
        account.SignIn(it =>
        {
            TestAccount.Cleared(2)(it);
            TestAccount.SetQuests(it, 12, 0, (QuestType.WinCombat, 0), (QuestType.GainGold, 60));
            it.Grant(Goods.PassToken, 230);
            it.Grant(Goods.Key, 1500);
            it.Set("notices", null);
        });
        var receipt = new Receipt(
            FirebaseDatabase.userID,
            "morvellan_climbing_pass",
            Guid.NewGuid()
        );
        Buy(new { receipt = receipt.Text, productIds = (string[])[receipt.ProductId] });
    }

    public static TheoryData<int, bool> Absences
    {
        get
        {
            TheoryData<int, bool> cases = [];
            foreach (int days in (int[])[1, Week, Pass, Season, 365])
            foreach (bool staysOpen in (bool[])[true, false])
                cases.Add(days, staysOpen);
            return cases;
        }
    }

    [Theory, MemberData(nameof(Absences))]
    public void Quests_passes_and_lanterns_show_the_new_period_and_what_was_earned_waits(
        int days,
        bool staysOpen
    )
    {
        var (lobby, quests, pass, climb) = After(
            days,
            staysOpen,
            () =>
                (
                    account.OpenLobby(),
                    ViewManager.Show<PopupQuest>(),
                    ViewManager.Show<PopupPass>(),
                    ViewManager.Show<PopupClimbingPass>()
                )
        );

        AssertPage(
            quests,
            Week,
            dots: days < Week ? 2 : 1,
            "6/6",
            "140/200",
            $"Rewards taken this week: {(days < Week ? 12 : 0)}"
        );
        Assert.Equal(8, quests.All<QuestSlot>().Count(slot => slot.Quest != null));
        Assert.Contains(
            quests.All<Label>(),
            label => Regex.IsMatch(label.Text, @"^New quests for free places in \d+:00:00$")
        );
        AssertPage(
            pass,
            Pass,
            dots: days < Pass ? 2 : 0,
            days < Pass ? ["Level 3", "30 / 100"] : ["Level 1", "0 / 100"]
        );
        Assert.Equal(
            Goods.Pets[(4 + days / Pass) % Goods.Pets.Length],
            $"{pass.Find<PetItem>()!.id}"
        );
        AssertPage(
            climb,
            Season,
            dots: days < Season ? 2 : 0,
            days < Season ? "In use" : "Get the climb pass to take these rewards"
        );
        Assert.Equal(
            (true, days < Pass, days < Season),
            (Lantern("Quest").IsLit, Lantern("PlayPass").IsLit, Lantern("ClimbingPass").IsLit)
        );
        Assert.Equal(days >= Season, lobby.Find<TabBar>()!.Tabs[(int)ELobbyPage.Deck].IsLocked);
        Assert.False(TopView.IsInteractionBlocked);

        Assert.Equal(days < Week ? "" : "50 key", Present("WeeklyQuests"));
        Assert.Equal(days < Pass ? "" : "40 key, 1 runeBoxT12345", Present("PassEnded"));
        Assert.Equal(days < Season ? "" : "300 key", Present("SeasonEnded"));

        void AssertPage(PopupBase popup, int period, int dots, params string[] texts)
        {
            var shown = popup.All<Label>().Select(label => label.Text).ToArray();
            Assert.All(texts, text => Assert.Contains(text, shown));
            // Daylight saving may move the hour.
            Assert.Matches(
                $"anew in {period - days % period - 1}d 2[123]:00:00",
                popup.Find<TimerLine>()!.Text
            );
            Assert.Equal(dots, popup.All<RedDot>().Count());
        }
    }

    [Theory, MemberData(nameof(Absences))]
    public void The_shop_offers_the_new_days_goods_and_the_passes_that_have_ended(
        int days,
        bool staysOpen
    )
    {
        const string rune = "morvellan_daily_rune_epic";
        Buy(new { shownId = ClientData.DailyRandomRuneBoxID_Epic, productIds = (string[])[rune] });

        var shop = After(days, staysOpen, () => account.OpenLobby(ELobbyPage.Shop).lobbyShop);
        CashshopProductButton Tile(string id) =>
            shop.All<CashshopProductButton>().Single(tile => tile.Name == id);

        Assert.Contains(
            RuneDef.GetId((int)ClientData.DailyRandomRuneBoxID_Epic),
            Tile(rune).Title.Term
        );
        Assert.True(Tile(rune).Price is { IsActive: true, Interactable: true });
        Assert.Equal(days < Season, Tile("morvellan_climbing_pass").All<TextTag>().Any());
        Assert.NotEmpty(shop.All<TimeRemaining>());
        Assert.All(shop.All<TimeRemaining>(), timer => Assert.Matches("2[123]:00:00", timer.Text));
    }

    [Theory, MemberData(nameof(Absences))]
    public void A_board_empties_with_its_period_and_the_weekly_reward_is_sent_once(
        int days,
        bool staysOpen
    )
    {
        account.AddRival("Inkberry", score: 500);
        account.Rank(score: 900);
        var (ranks, rewards) = After(
            days,
            staysOpen,
            () =>
                (
                    account.OpenLobby(ELobbyPage.Rank, LobbyRank.WeeklyTab).Find<LobbyRank>()!,
                    ViewManager.Show<PopupWeeklyRankReward>()
                )
        );

        Assert.Equal(days < Week, rewards.All<ListRow>().Any(row => row.IsLit));
        Assert.Equal(days < Week ? 2 : 0, ranks.weekly.itemDataList.Count);
        ranks.CurrentTab = LobbyRank.SeasonTab;
        game.Run(1, frame: .1f);
        Assert.Equal(
            (3 + days / Season, days < Season ? 2 : 0),
            (ranks.season.currentSeasonId, ranks.season.itemDataList.Count)
        );

        account.SignIn();
        Assert.Equal(days < Week ? "" : "10 key", Present("WeeklyRank"));
    }

    [Theory, MemberData(nameof(Absences))]
    public void An_absence_of_any_length_brings_one_gift_and_one_more_day_of_the_calendar(
        int days,
        bool staysOpen
    )
    {
        account.SignIn(TestAccount.Early);
        long daysOpen = ClientData.LoginDaysCount + 1;

        var (inbox, calendar) = After(
            days,
            staysOpen,
            () =>
                (
                    account.OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab).lobbyNotice,
                    ViewManager.Show<LoginDaysTable>()
                )
        );

        Assert.Single(inbox.All<Cell<ReceiveNoticeData>>(), row => row.Item.term == "DailyAttend");
        Assert.Equal(daysOpen + 1, calendar.All<RedDot>().Count());
    }

    [Theory]
    [InlineData(Week, 0)]
    [InlineData(Season, 3)]
    public void An_open_list_of_stories_locks_those_of_the_last_season(int days, int newlyLocked)
    {
        int before = 0;
        After(
            days,
            staysOpen: true,
            () =>
            {
                var library = account.OpenLobby(ELobbyPage.Library).lobbyLibrary;
                library.Add(Stories.CreateManager());
                library.OnClickToggle((int)ELibraryTab.Stories);
                game.Step();
                Playing.OnScreen<ListView<VideoAndCaption>>().Single().ScrollTo(7, 0, 0);
                game.Step(2);
                return before = Locked();
            }
        );

        Assert.Equal(before + newlyLocked, Locked());

        static int Locked() => Texts.Count(text => text.StartsWith("Win a climb"));
    }

    [Fact]
    public void An_open_lobby_closes_the_gateway_with_the_season()
    {
        account.Edit(TestAccount.Cleared(5));
        After(
            Season,
            staysOpen: true,
            () =>
            {
                var lobby = account.OpenLobby();
                Assert.True(Shows("Gateway"));
                return lobby;
            }
        );

        Assert.False(Shows("Gateway"));
    }

    static string Present(string term) =>
        string.Join(
            ", ",
            from present in ClientData.GetReceivedNoticeList()
            where present.term?.Contains(term) == true
            from goods in present.GetGoods()
            select $"{goods.Amount} {goods.Id}"
        );

    [Fact]
    [MayLog("the connection was lost")]
    public void A_new_day_without_a_connection_leaves_the_message_about_that_usable()
    {
        After(
            1,
            staysOpen: true,
            () =>
            {
                account.OpenLobby();
                account.Link.LosesRequest = static request => request.Contains("UpdateDailyInfos");
                return ViewManager.Show<PopupQuest>();
            }
        );
        Assert.True(TopView.IsInteractionBlocked);
        var message = PopupRetry.Open(new ServerException(ServerError.Unavailable));
        game.Run(1);
        game.Click("ViewMain/#Retry");
        game.Run(1);
        Assert.False(message.IsShown);
    }

    void Buy(object request) =>
        Assert.Equal(0, account.Await(FirebaseDatabase.CallForCode("PurchaseItems", request)));

    /// <summary>
    /// Opens a page before the days pass, or signs in again after them and opens it.
    /// </summary>
    T After<T>(int days, bool staysOpen, Func<T> open)
    {
        game.Stepped += ClientData.Tick;
        var page = staysOpen ? open() : default;
        game.Run(.5f, frame: .1f);
        FreshStateAttribute.Time.Advance(TimeSpan.FromDays(days));
        if (!staysOpen)
        {
            account.SignIn();
            page = open();
        }
        game.Run(3, frame: .1f);
        return page!;
    }
}
