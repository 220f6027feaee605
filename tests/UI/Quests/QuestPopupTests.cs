using MorvellanServer;

namespace Morvellan.Tests;

public sealed class QuestPopupTests : LanternTest
{
    static List<UserQuestItemData> Daily => ClientData.globalUserData.userQuestData.dailyQuests;

    [Fact]
    public void A_claimed_quest_pays_stamps_and_reaches_a_milestone_and_each_dot_goes_when_claimed()
    {
        var popup = Open<PopupQuest>(
            "Quest",
            it =>
                TestAccount.SetQuests(it, 9, 0, (QuestType.GainGold, 60), (QuestType.WinCombat, 0))
        );
        long keys = ClientData.KeysTotalAmount;
        Assert.True(Shows("140/200", "6/6", "Rewards taken this week: 9") && IsLit("Quest"));

        game.Click("PopupQuest/#Take");
        WaitFor<PopupNoticeGet>();
        CloseNotices();

        Assert.True(Shows("50", "Rewards taken this week: 10") && IsLit("Quest"));
        var chest = Assert.Single(popup.All<RedDot>()).FindAbove<QuestCountReward>()!;
        Assert.Equal(
            Headless.Middle(chest).X,
            EndOf(popup.All<Progress>().MaxBy(bar => bar.Width)!),
            10f
        );
        game.Click(chest);
        CloseNotices();
        Assert.Equal(50, ClientData.KeysTotalAmount - keys);
        Assert.Empty(popup.All<RedDot>());
        Assert.False(IsLit("Quest"));
    }

    [Fact]
    public void Quests_stand_in_the_order_of_the_list_and_the_first_free_place_offers_one_more()
    {
        var popup = Open<PopupQuest>(
            "Quest",
            it =>
            {
                TestAccount.SetQuests(
                    it,
                    0,
                    0,
                    (QuestType.GainGold, 60),
                    (QuestType.WinCombat, 0),
                    (QuestType.DefeatBoss, 1),
                    (QuestType.VisitLakeTile, 1),
                    (QuestType.VisitMerchant, 1)
                );
                it.Set(Goods.PathOf(Goods.EthericKey)!, 4 * Economy.Quests.ExtraPrice);
            }
        );
        string[] first = Places();
        Assert.Equal(
            ["GainGold", "WinCombat", "DefeatBoss", "VisitLakeTile", "VisitMerchant", "+", "", ""],
            first
        );

        game.Click("PopupQuest/#Take");
        CloseNotices();
        Assert.Equal([.. first.Except(["WinCombat"]), "", ""], Places());

        foreach (int offered in (int[])[4, 5, 6, 7])
        {
            string[] before = Places();
            Assert.Equal(offered, Array.IndexOf(before, "+"));
            game.Click(popup.Find<PriceButton>()!);
            game.Run(1, frame: .1f);
            Assert.Equal(before[..offered], Places()[..offered]);
        }
        Assert.Null(popup.Find<PriceButton>());

        string[] Places() =>
            [
                .. popup
                    .All<QuestSlot>()
                    .OrderBy(slot => Headless.Middle(slot).Y)
                    .Select(slot =>
                        slot.Find<PriceButton>() != null
                            ? "+"
                            : ShownThings
                                .On(slot)
                                .SingleOrDefault(it => it.StartsWith("Quest/"))
                                ?["Quest/".Length..]
                                ?? ""
                    ),
            ];
    }

    /// <summary>The rows move up once a reward is taken.</summary>
    [Fact]
    public void Who_takes_two_rewards_without_looking_buys_no_quest()
    {
        var popup = Open<PopupQuest>(
            "Quest",
            it =>
            {
                TestAccount.SetQuests(it, 0, 0, (QuestType.GainGold, 0), (QuestType.WinCombat, 0));
                it.Set(Goods.PathOf(Goods.EthericKey)!, Economy.Quests.ExtraPrice);
            }
        );
        Vec2[] places =
        [
            .. popup
                .All<PaperButton>()
                .Where(it => it.Term == "PopupQuest/#Take")
                .Select(Headless.Middle),
        ];
        foreach (var place in places)
        {
            game.Click(place);
            CloseNotices();
        }
        Assert.Equal((1, Economy.Quests.ExtraPrice), (Daily.Count, ClientData.EthericKeys));
    }

    [Theory]
    [InlineData(9, 9, 0)]
    [InlineData(10, 0, 1)]
    [InlineData(30, 20, 1)]
    public void One_more_quest_takes_ten_ether_keys(int held, int left, int quests)
    {
        var popup = Open<PopupQuest>(
            "Quest",
            it =>
            {
                TestAccount.SetQuests(it, 0, 0);
                it.Set(Goods.PathOf(Goods.EthericKey)!, held);
            }
        );

        var price = Assert.Single(popup.All<PriceButton>());
        Assert.Contains("Goods/" + Goods.EthericKey, SeenOn(price));
        DoubleClick(price);
        game.Run(1, frame: .1f);

        Assert.Equal((left, quests), (ClientData.EthericKeys, Daily.Count));
        Assert.Equal(quests == 0, Playing.OnScreen<PopupNoticeNo>().Any());
    }

    [Theory]
    [InlineData(0, 0, "ahead, ahead, ahead, ahead, ahead")]
    [InlineData(32, 2, "taken, taken, ready, ahead, ahead")]
    [InlineData(50, 5, "taken, taken, taken, taken, taken")]
    public void The_chests_of_a_week_stand_along_its_bar_and_say_what_they_hold(
        int done,
        int taken,
        string states
    )
    {
        var popup = Open<PopupQuest>("Quest", it => TestAccount.SetQuests(it, done, taken));
        var chests = popup.All<QuestCountReward>().OrderBy(it => Headless.Middle(it).X).ToArray();
        Assert.True(Shows($"Rewards taken this week: {done}"));
        Assert.Equal(
            states,
            string.Join(
                ", ",
                chests.Select(chest =>
                    chest.Find<RedDot>() != null ? "ready"
                    : chest.Find<TakenTick>() != null ? "taken"
                    : "ahead"
                )
            )
        );
        float end = EndOf(popup.All<Progress>().MaxBy(bar => bar.Width)!);
        Assert.Equal(
            chests.Select(chest => int.Parse(chest.Goal.Text) <= done),
            chests.Select(chest => Headless.Middle(chest).X <= end + 5)
        );

        foreach (var chest in chests.Where(chest => chest.Find<RedDot>() == null))
            Assert.Contains(
                chest.Find<TakenTick>() != null ? "Taken this week" : "Take more quest rewards",
                TipOf(chest)
            );
        Assert.Matches(
            $"Pass stamps.*{Economy.Quests.Tokens} stamps.*{Economy.TokensPerLevel} make a level",
            TipOf(popup.All<Button>().Single(it => SeenOn(it).StartsWith("Goods/passToken | 0")))
        );
    }

    string TipOf(Node node)
    {
        game.Click(node);
        game.Run(.3f, frame: .1f);
        string tip = SeenOn(Assert.Single(Playing.OnScreen<NoteTooltip>()));
        TooltipManager.ClearTooltips();
        game.Run(.3f, frame: .1f);
        return tip;
    }

    [Fact, MayLog("A server call failed")]
    public void A_claim_without_an_answer_lowers_the_blocker_and_can_be_made_again()
    {
        Open<PopupQuest>("Quest", it => TestAccount.SetQuests(it, 0, 0, (QuestType.WinCombat, 0)));
        account.Link.LosesRequest = request => request.Contains("ClearQuest");

        game.Click("PopupQuest/#Take");
        WaitFor<PopupNoticeNo>().Hide();
        account.Link.LosesRequest = null;
        game.Click("PopupQuest/#Take");
        CloseNotices();

        Assert.Equal((50, 0), (ClientData.GetPlayPassToken(), Daily.Count));
    }

    /// <summary>How far a bar is filled, as a place on the screen.</summary>
    static float EndOf(Bar bar) => Headless.Middle(bar).X + (bar.Value - .5f) * bar.Width;

    void DoubleClick(Node button)
    {
        game.DoubleClick(Headless.Middle(button));
        game.Run(.5f, frame: .1f);
    }
}
