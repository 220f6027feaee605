using MorvellanServer;

namespace Morvellan.Tests;

public sealed class TrackTests : ScreenTest
{
    static void AtLevel(Account account, int level) =>
        account.Set("exp", MorvellanGameUtil.LevelToExp(level));

    [Fact]
    public void The_server_and_the_game_agree_on_the_level()
    {
        var borders =
            from level in Enumerable.Range(2, 600)
            from below in Enumerable.Range(0, 4)
            select MorvellanGameUtil.LevelToExp(level) - below;

        Assert.All(
            borders,
            exp => Assert.Equal(MorvellanGameUtil.ExpToLevel(exp), TrackTable.LevelAt(exp))
        );
    }

    [Theory]
    [InlineData(0, new[] { 3, 3, 31 }, 0, 40)]
    [InlineData(1, new[] { 29, 30 }, 0, 60)]
    [InlineData(0, new[] { 3, 2 }, -1, 0)]
    [InlineData(1, new[] { 30, 31 }, -1, 0)]
    [InlineData(0, new[] { 3, 32 }, -2, 0)]
    [InlineData(2, new[] { 3 }, -2, 0)]
    [InlineData(0, new[] { 1 }, -3, 0)]
    public void A_claim_of_levels_pays_for_all_of_them_or_for_none(
        int track,
        int[] levels,
        int code,
        int keys
    )
    {
        var player = new TestAccount(
            game,
            account =>
            {
                AtLevel(account, 31);
                account.Set("Playpass", true);
                account.Set("lupReceived2/2", true);
                account.Set("LevelUpReceived/Playpass/1", 0b10);
            }
        );
        long before = ClientData.KeysTotalAmount;

        var answer = player.Await(FirebaseFunc.SendLevelUpReward(levels, (LevelUpRewardType)track));

        Assert.Equal(
            (code, keys, keys),
            ((int)answer.Code, answer.Keys, ClientData.KeysTotalAmount - before)
        );
        Assert.Equal(code == 0, ClientData.IsReceivedLUP((LevelUpRewardType)track, levels[0]));
    }

    [Fact]
    public void Taking_all_levels_announces_stats_and_keys_and_puts_the_lantern_out()
    {
        new TestAccount(
            game,
            account =>
            {
                AtLevel(account, 10);
                account.Set("Playpass", true);
            }
        ).OpenLobby();
        var lantern = Lantern("LUP");
        long keys = ClientData.KeysTotalAmount;
        Assert.True(lantern.IsLit);
        game.Click(lantern);
        var popup = WaitFor<PopupLUP>();

        game.Click("Take all");
        game.RunUntil(() => ClientData.IsReceivedAll);
        foreach (string gain in (string[])["ATK> +1", "DEF> +1", "maxhp>  14", "key>", "key>"])
        {
            var notice = WaitFor<PopupNoticeGet>();
            Assert.Contains(notice.All<Label>(), label => label.Text.Contains(gain));
            notice.Hide();
            game.RunUntil(() => !notice.Exists());
        }
        game.Run(1.1f);
        Assert.Empty(Playing.OnScreen<PopupNoticeGet>());
        Assert.Equal(
            (14, 1, 1),
            (ClientData.BonusHealth, ClientData.BonusPower, ClientData.BonusResist)
        );
        Assert.Equal(9 * 50, ClientData.KeysTotalAmount - keys);
        Assert.Equal(
            ["Goods/maxhp | +14", "Goods/ATK | +1", "Goods/DEF | +1"],
            popup.All<IconCounter>().Select(SeenOn)
        );
        Assert.Empty(popup.All<RedDot>());
        Assert.False(lantern.IsLit || CanPress("Pages/#TakeAll"));
        Assert.Equal(["In use", "Get pass"], popup.All<PassOffer>().Select(SeenOn));
        TestAccount.Current!.CloseBoxes();
        game.Click(popup.All<PassOffer>().Last());
        game.RunUntil(() =>
            Playing.OnScreen<CashshopV2>().Any(shop => shop.InView?.Name == CashshopV2.Passes)
        );
    }

    [Fact]
    [MayLog("A server call failed")]
    public void A_track_that_fails_does_not_keep_the_next_one_from_being_taken()
    {
        var player = new TestAccount(
            game,
            account =>
            {
                AtLevel(account, 10);
                account.Set("Playpass", true);
            }
        );
        player.OpenLobby();
        ViewManager.Show<PopupLUP>();
        WaitFor<PopupLUP>();
        player.Link.LosesRequest = request =>
            request.Contains("LevelUpReward") && request.Contains("\"rewardType\":0");

        game.Click("Take all");
        WaitFor<PopupNoticeNo>().Hide();

        Assert.Equal(EPlayerResource.Key, WaitFor<PopupNoticeGet>().type);
        Assert.False(ClientData.IsReceivedLUP(LevelUpRewardType.Base, 10));
        Assert.True(ClientData.IsReceivedLUP(LevelUpRewardType.Playpass, 10));
    }

    [Fact]
    public void A_level_reward_that_cannot_be_taken_says_what_is_missing()
    {
        new TestAccount(game, account => AtLevel(account, 3)).OpenLobby();
        ViewManager.Show<PopupLUP>();
        var popup = WaitFor<PopupLUP>();
        foreach (
            var (state, text) in ((RewardState, string)[])
                [
                    (RewardState.Ahead, "Reach this level to take it."),
                    (RewardState.Locked, "This pass is in the shop."),
                ]
        )
        {
            var cell = popup.All<RewardCell>().Last(cell => cell.State == state);
            game.Click(cell);
            game.Run(.3f, frame: .1f);
            string note = SeenOn(Assert.Single(Playing.OnScreen<NoteTooltip>()));
            Assert.Contains(text, note);
            foreach (var amount in cell.All<Label>())
                Assert.Contains(amount.Text.TrimStart('x'), note);
            TooltipManager.ClearTooltips();
        }
    }

    [Fact]
    public void The_strip_of_levels_stands_at_the_players_own()
    {
        new TestAccount(
            game,
            account =>
            {
                account.Set("exp", MorvellanGameUtil.LevelToExp(10) + 37);
                account.Set(
                    "lupReceived2",
                    Enumerable.Range(2, 8).ToDictionary(level => $"{level}", _ => true)
                );
            }
        ).OpenLobby();

        var nodes = Playing
            .OnScreen<LevelUpNode>()
            .Where(node => Headless.Middle(node).X is > 0 and < 1080)
            .OrderBy(node => Headless.Middle(node).X)
            .ToArray();
        Assert.Equal([8, 9, 10], nodes.Select(node => node.Level));
        Assert.Equal([false, false, true], nodes.Select(node => SeenOn(node).Contains("37 / ")));
        Assert.Equal([true, true, false], nodes.Select(node => node.Find<TakenTick>() != null));
        Assert.Equal([true, true, true], nodes.Select(node => node.Find<Picture>()!.Lit));
        // The rewards stand below their star.
        Assert.All(
            nodes,
            node =>
                Assert.Equal(
                    Headless.Middle(node).X,
                    node.All<Picture>()
                        .Where(it => it.Path != "Goods/lock")
                        .Average(it => Headless.Middle(it).X),
                    2f
                )
        );
    }

    [Fact, MayLog("A server call failed", "which refuses it", "are refused")]
    public void A_level_whose_answer_was_lost_is_paid_once()
    {
        var player = new TestAccount(game, account => AtLevel(account, 2));
        long keys = ClientData.KeysTotalAmount;
        player.OpenLobby();
        ViewManager.Show<PopupLUP>();
        var cell = WaitFor<PopupLUP>()
            .All<RewardCell>()
            .Single(cell => cell.State == RewardState.Ready);
        player.Link.LosesAnswer = message => message.Contains("LevelUpReward");

        game.Click(cell);
        WaitFor<PopupNoticeNo>().Hide();
        player.Link.LosesAnswer = null;
        game.Run(1);
        game.Click(cell);
        game.RunUntil(() => cell.State == RewardState.Taken);

        Assert.Equal(20, ClientData.KeysTotalAmount - keys);
    }

    [Theory]
    [InlineData(false, new[] { 1 }, 1)]
    [InlineData(true, new[] { 1, 0 }, 2)]
    [InlineData(true, new[] { 1, 3 }, 3)]
    [InlineData(true, new[] { 21 }, -3)]
    public void A_refused_claim_of_days_changes_nothing(bool isEarly, int[] days, int code)
    {
        var player = new TestAccount(game, isEarly ? TestAccount.Early : null);
        player.Edit(account => account.Set("LoginDays", new { Count = 2, Received = 1 }));

        Assert.Equal(
            code,
            player.Await(FirebaseDatabase.CallForCode("RequestLoginDaysReward", new { days }))
        );
        Assert.Equal([0], ClientData.loginDaysReceived);
    }

    [Fact]
    public void The_calendar_opens_days_while_it_is_shown_and_pays_each_once()
    {
        var player = new TestAccount(game, TestAccount.Early);
        long keys = ClientData.KeysTotalAmount;
        player.OpenLobby();
        game.Click(Lantern("LoginDays"));
        var popup = WaitFor<LoginDaysTable>();
        Assert.Single(popup.All<RedDot>());
        Assert.True(Shows("Day 1 of 21"));
        AssertExplained(20, "Log in on more days to open it.");
        player.Edit(account => account.Set("LoginDays/Count", 20));
        Assert.True(Shows("Day 21 of 21"));
        Assert.Equal(21, popup.All<RedDot>().Count());

        game.Click(popup.All<RewardCell>().Last());
        var notice = WaitFor<PopupNoticeBox>();
        Assert.Equal(EPlayerResource.Rune, notice.Cards.Single().Resource);
        game.RunUntil(Playing.OnScreen<UIAcquireEffect>().Any);
        game.Click((540, 1900));
        game.RunUntil(() => !notice.IsShown);
        game.Run(1);
        game.Click("Take all");
        game.RunUntil(() => ClientData.IsLoginDaysCompleted);

        Assert.Empty(popup.All<RedDot>());
        Assert.False(CanPress("Pages/#TakeAll"));
        player.CloseBoxes();
        AssertExplained(0, "You have taken this.");
        Assert.Equal(
            (6 * 75, 250),
            (ClientData.KeysTotalAmount - keys, ClientData.GetLongResource("runePiece"))
        );

        void AssertExplained(int day, string state)
        {
            game.Click(popup.All<RewardCell>().ElementAt(day));
            game.Run(.3f, frame: .1f);
            string note = SeenOn(Assert.Single(Playing.OnScreen<NoteTooltip>()));
            Assert.StartsWith($"Day {day + 1} | ", note);
            Assert.EndsWith(state, note);
            TooltipManager.ClearTooltips();
        }
    }
}
