using MorvellanServer;

namespace Morvellan.Tests;

public sealed class InboxTests : ScreenTest
{
    const string Hostile = "<sprite name=key><size=900%>{[Common/#Close]}";

    static bool HasDot => LobbyView.Instance!.Find<BarTab>()!.Dot.Active;

    [Fact]
    public void The_dot_stands_until_the_welcome_is_read_and_the_gift_is_taken()
    {
        var account = new TestAccount(game);
        var lobby = account.OpenLobby();
        game.RunUntil(() => HasDot);

        lobby.GoToPage(ELobbyPage.Notice, instant: true);
        game.Run(1.1f);
        Assert.True(Shows("Welcome to Morvellan", "New") && HasDot);
        UserNoticeCheckSaveClass.Load();
        Assert.False(GMNoticePanel.HasNewNotice);

        game.Click("Keyword/Presents_Title");
        game.Click("Pages/#TakeAll");
        game.RunUntil(() => !HasDot);
        Assert.Equal(120, ClientData.KeysTotalAmount);
        Assert.NotNull(lobby.lobbyNotice.Find<EmptyState>());
        account.CloseBoxes();
        game.Click("Keyword/Notices_Title");
        Assert.False(Shows("New"));
    }

    [Fact]
    public void The_days_present_is_announced_once_and_each_thing_in_it_is_explained()
    {
        var lobby = new TestAccount(game).OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);
        lobby.lobbyNotice.isDailyNotified = false;
        lobby.lobbyNotice.AnnounceDaily();
        Assert.Contains("Goods/daily", SeenOn(WaitFor<PopupNoticeGet>()));
        game.Press(Key.Escape);
        game.Run(1);
        lobby.lobbyNotice.AnnounceDaily();
        game.Run(1);
        Assert.Empty(Playing.OnScreen<PopupNoticeGet>());

        game.Click(
            Playing
                .OnScreen<Cell<ReceiveNoticeData>>()
                .First()
                .All<Button>()
                .Single(it => SeenOn(it).StartsWith("Goods/key"))
        );
        game.Run(.3f, frame: .1f);
        Assert.Equal("Keys x 20", SeenOn(Assert.Single(Playing.OnScreen<NoteTooltip>())));
    }

    [Fact]
    public void Presents_switch_on_no_notice_that_is_off()
    {
        var account = new TestAccount(game);
        account.OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);
        account.Edit(user =>
            user.Set("notices/9", new { rewards = new { stone = 20, bossAsh = 15 } })
        );

        game.Click("Pages/#TakeAll");

        Assert.Equal(EPlayerResource.Key, WaitFor<PopupNoticeGet>().type);
        Playing.OnScreen<PopupNoticeGet>().Single().Hide();
        game.Run(1);
        Assert.Empty(Playing.OnScreen<PopupNoticeGet>());
    }

    [Fact]
    public void The_newest_present_stands_first_and_shows_what_it_holds()
    {
        var account = new TestAccount(game, user => user.Set("notices", null));
        account.Edit(user =>
        {
            foreach (
                var (key, title, day) in ((int, string, int)[])
                    [(1, "Tea", 3), (2, "Jam", 5), (3, "Bun", 4)]
            )
                user.Set(
                    $"notices/{key}",
                    new
                    {
                        title,
                        date = new DateTime(2026, 2, day, 12, 0, 0).ToUnixMilliseconds(),
                        keyAmount = 10 * day,
                    }
                );
        });
        account.OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);

        Assert.All(
            ["2026-02-03", "2026-02-04", "2026-02-05"],
            day => Assert.Single(Texts, text => text.StartsWith(day))
        );
        Assert.Equal(
            ["Jam 50", "Bun 40", "Tea 30"],
            Playing
                .OnScreen<Cell<ReceiveNoticeData>>()
                .OrderBy(row => Headless.Middle(row).Y)
                .Select(row => SeenOn(row).Split(" | "))
                .Select(seen =>
                    $"{seen.First(text => text is "Jam" or "Bun" or "Tea")} {seen[Array.IndexOf(seen, "Goods/key") + 1].TrimStart('x')}"
                )
        );
    }

    [Fact]
    [MayLog("A server call failed")]
    public void A_present_whose_claim_fails_can_still_be_taken()
    {
        var account = new TestAccount(game);
        account.OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);
        account.Link.LosesRequest = request => request.Contains("ReceiveNotices");
        game.Click("Common/#Take");
        WaitFor<PopupNoticeNo>().Hide();
        account.Link.LosesRequest = null;

        game.Click("Common/#Take");
        game.WaitInRealTime(() => !NoticeList.HasNotice);
        Assert.Equal(120, ClientData.KeysTotalAmount);
    }

    [Fact]
    [MayLog("cannot be read")]
    public void A_present_that_cannot_be_read_is_logged_once_and_hides_no_other()
    {
        int logged = 0;
        Action<LogLine> count = line => logged += line.Message.Contains("cannot be read") ? 1 : 0;
        Log.Written += count;
        var account = new TestAccount(game);
        account.OpenLobby(ELobbyPage.Notice, LobbyNotice.PresentsTab);

        account.Edit(user => user.Set("notices/7", new { key = 60_000 }));
        game.Run(3);

        Log.Written -= count;
        Assert.Equal((1, 1), (logged, ClientData.GetReceivedNoticeList().Count));
    }

    [Fact]
    public void What_the_operator_writes_is_plain_text_and_only_web_links_get_a_button()
    {
        var notices = new
        {
            a = new
            {
                title = Hostile,
                message = "Common/#Close",
                url = "file:///etc/passwd",
                dateTime = "2026-03-01T00:00:00Z",
            },
            b = new
            {
                title = 7,
                message = new string('W', 100_000),
                url = "https://bank.example@example.org/a",
                dateTime = "soon",
            },
        };
        var presents = new
        {
            a = new
            {
                titleTerm = "../Common/#Close",
                title = Hostile,
                message = Hostile,
                userID = "../..",
                keyAmount = 1,
            },
        };
        string file = TestAccount.WriteOperatorFile(
            Json.From(new { notices, presents })!.ToJsonString()
        );
        var lobby = new TestAccount(game, operatorFile: file).OpenLobby(ELobbyPage.Notice);

        var rows = Playing.OnScreen<Cell<GMNotice>>().ToDictionary(row => row.Item.messageId);
        Assert.Equal(
            [Hostile, "Common/#Close"],
            Plain(rows["a"]).Intersect([Hostile, "Common/#Close"])
        );
        Assert.Null(rows["a"].Find<PaperButton>());
        Assert.Contains("example.org/a", Plain(rows["b"]));
        Assert.InRange(rows["b"].Height, 0, 3000);

        game.Click("Keyword/Presents_Title");
        game.Run(.2f);
        Assert.Equal(2, Plain(lobby.lobbyNotice).Count(text => text == Hostile));

        static IEnumerable<string> Plain(Node node) =>
            node.All<Label>().Select(label => Markup.Plain(label.Text));
    }

    [Fact]
    public void All_goods_that_a_pass_can_leave_in_a_present_have_a_name_and_a_picture()
    {
        var looks =
            from level in Enumerable.Range(1, Economy.LastPassLevel + 1)
            from track in Economy.PassTracks
            from goods in Economy.PassReward(2, track, level)
            select RewardLook.Of(goods);
        Assert.DoesNotContain(
            looks,
            look => !Terms.Has(look.NameTerm) || Textures.Find(look.Picture) == null
        );
    }
}
